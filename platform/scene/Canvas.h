#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Component.h"

#include <utility>

namespace Platform
{

struct Screen;

// Draws what is below it. Without a canvas above, an object of the interface isn't seen.
class Canvas : public Component
{
public:
    Canvas() : Component(Role::Canvas) {}

    // At the top level, such a canvas covers the screen, and its rectangle is set by it. Any other one stays where it
    // is.
    bool FillsScreen() const { return _fillsScreen; }
    void SetFillsScreen(bool fillsScreen);

    // Pixels of the screen for each unit. A canvas below another has that one's, and keeps it when it leaves.
    float ScaleFactor() const { return Root()._scaleFactor; }
    void SetScaleFactor(float factor);
    // How many of a sprite's pixels make a unit.
    float ReferencePixelsPerUnit() const { return Root()._referencePixelsPerUnit; }
    void SetReferencePixelsPerUnit(float pixels);

    // Higher canvases are drawn over lower ones, and equal ones in the order of their tree. A nested canvas counts by
    // itself only when it overrides the order, and then no mask above it cuts it.
    int SortingOrder() const { return _sortingOrder; }
    void SetSortingOrder(int order);
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides);

    // Lies behind the 3D stage, as a background, instead of over it. Counts at the top level.
    bool IsBehindStage() const { return _isBehindStage; }
    void SetBehindStage(bool isBehind);

    // Whether anything below it can be touched.
    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takes);

    bool IsRoot() const { return this == &Root(); }
    const Canvas& Root() const; // the topmost canvas above it, or itself
    Canvas& Root() { return const_cast<Canvas&>(std::as_const(*this).Root()); }

private:
    friend class SceneObject;
    friend void SetScreen(const Screen& screen);

    void FollowScreen();
    void KeepScale(); // that of the root

    bool _fillsScreen = false;
    bool _overridesSorting = false;
    bool _isBehindStage = false;
    bool _takesTouches = true;
    int _sortingOrder = 0;
    float _scaleFactor = 1;
    float _referencePixelsPerUnit = 100;
};

// Fades each graphic on its object and below, and says whether they can be touched.
class CanvasGroup : public Component
{
public:
    CanvasGroup() : Component(Role::Group) {}

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    // Multiplied into all colours. Fades what stays in its place: where things overlap, transparency looks muddy.
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint);
    // Not interactive: the controls below look and act as if disabled, but still take their touches.
    bool IsInteractive() const { return _isInteractive; }
    void SetInteractive(bool isInteractive);
    // Without, touches go through to what lies behind.
    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takes);
    // The groups above no longer count.
    bool IgnoresParents() const { return _ignoresParents; }
    void SetIgnoresParents(bool ignores);

private:
    float _alpha = 1;
    Color _tint{1, 1, 1, 1}; // its alpha doesn't count
    bool _isInteractive = true;
    bool _takesTouches = true;
    bool _ignoresParents = false;
};

// Cuts what is below it, and the touches there, at its rectangle.
class Mask : public Component
{
public:
    Mask() : Component(Role::Mask) {}

    // Cut by the shape of its own graphic instead: as much is seen of what is below as there is alpha. Touches are
    // still cut at the rectangle.
    bool UsesShape() const { return _usesShape; }
    void SetUsesShape(bool usesShape);
    // Whether that graphic itself is drawn.
    bool ShowsShape() const { return _showsShape; }
    void SetShowsShape(bool shows);

private:
    bool _usesShape = false;
    bool _showsShape = true;
};

// What the groups above an object, and on it, make of it.
struct GroupState
{
    float alpha = 1;
    Color tint{1, 1, 1, 1};
    bool isInteractive = true;
    bool takesTouches = true;

    // For walks downwards.
    GroupState Below(const SceneObject& object) const;
};
GroupState GroupStateOf(const SceneObject& object);

} // namespace Platform
