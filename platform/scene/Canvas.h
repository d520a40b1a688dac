#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Component.h"

#include <utility>

namespace Platform
{

struct Screen;

// Draws the graphics of its object and of all descendants. Graphics that have no canvas above them are invisible.
class Canvas : public Component
{
public:
    Canvas() : Component(Role::Canvas) {}

    // Keeps a top-level canvas as large as the screen. Has no effect on nested ones.
    bool FillsScreen() const { return _fillsScreen; }
    void SetFillsScreen(bool fillsScreen);

    // Screen pixels per unit. A nested canvas has its root's factor, and keeps it when moved out of the root.
    float ScaleFactor() const { return Root()._scaleFactor; }
    void SetScaleFactor(float factor);
    // The Sprite::pixelsPerUnit at which a sprite's pixel is one unit large.
    float ReferencePixelsPerUnit() const { return Root()._referencePixelsPerUnit; }
    void SetReferencePixelsPerUnit(float pixels);

    // Canvases with a higher order are drawn on top, and equal ones in tree order. A nested canvas is sorted separately
    // only when it overrides the order, and then no mask above clips it.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides);

    // Whether the canvas is drawn behind the 3D stage, instead of in front. Only applies to root canvases.
    bool IsBehindStage() const { return _isBehindStage; }
    void SetBehindStage(bool isBehind);

    // Whether the graphics of this canvas can be touched.
    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takes);

    bool IsRoot() const { return this == &Root(); }
    const Canvas& Root() const; // the topmost canvas above this one, or this one itself
    Canvas& Root() { return const_cast<Canvas&>(std::as_const(*this).Root()); }

private:
    friend class SceneObject;
    friend void SetScreen(const Screen& screen);

    void FollowScreen();
    void KeepScale(); // copies the root's scale, before the canvas is moved out of the root

    bool _fillsScreen = false;
    bool _overridesSorting = false;
    bool _isBehindStage = false;
    bool _takesTouches = true;
    int _sortingOrder = 0;
    float _scaleFactor = 1;
    float _referencePixelsPerUnit = 100;
};

// Fades the graphics on its object and below, and controls whether they can be touched.
class CanvasGroup : public Component
{
public:
    CanvasGroup() : Component(Role::Group) {}

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    // Multiplied into all colours. Dims overlapping graphics better than alpha, which makes them see-through.
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint);
    // If false, the controls below look and act as if disabled, but still take their touches.
    bool IsInteractive() const { return _isInteractive; }
    void SetInteractive(bool isInteractive);
    // If false, touches pass through to the objects behind.
    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takes);
    // If true, the groups above have no effect on this one.
    bool IgnoresParents() const { return _ignoresParents; }
    void SetIgnoresParents(bool ignores);

private:
    float _alpha = 1;
    Color _tint{1, 1, 1, 1}; // alpha is ignored
    bool _isInteractive = true;
    bool _takesTouches = true;
    bool _ignoresParents = false;
};

// Clips its descendants, and touches on them, to its rectangle.
class Mask : public Component
{
public:
    Mask() : Component(Role::Mask) {}

    // If true, clips by the alpha of the graphic on the same object instead of the rectangle. Touches are still clipped
    // to the rectangle.
    bool UsesShape() const { return _usesShape; }
    void SetUsesShape(bool usesShape);
    // Whether the graphic that gives the shape is drawn itself.
    bool ShowsShape() const { return _showsShape; }
    void SetShowsShape(bool shows);

private:
    bool _usesShape = false;
    bool _showsShape = true;
};

// The combined effect of the CanvasGroups on an object and its ancestors.
struct GroupState
{
    float alpha = 1;
    Color tint{1, 1, 1, 1};
    bool isInteractive = true;
    bool takesTouches = true;

    // The state of `object`, if this is the state of its parent.
    GroupState Below(const SceneObject& object) const;
};
GroupState GroupStateOf(const SceneObject& object);

} // namespace Platform
