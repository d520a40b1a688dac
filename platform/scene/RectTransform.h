#pragma once

#include "platform/scene/Geometry.h"

#include <array>

namespace Platform
{

class SceneObject;

// An object's position, rotation, scale and size. Every object has a rectangle, whose size is zero if it needs none, as
// for a 3D model.
//
// In the interface, world positions are pixels of the screen, y upwards, as are those of touches. An object's own space
// has its pivot at (0, 0); below a canvas its unit is a pixel of the design. All values are computed on demand, from
// the object up to its root, so they are never a frame late.
class RectTransform
{
public:
    RectTransform(const RectTransform&) = delete;
    RectTransform& operator=(const RectTransform&) = delete;

    SceneObject& Object();
    const SceneObject& Object() const;

    // The anchors: points of the parent, as fractions of its size, to which the rectangle's lower left and upper right
    // corners keep their distance. With (0, 0) and (1, 1) it fills the parent, with (1, 0) and (2, 1) it is one parent
    // width to the right. Changing anchors keeps the anchored position and the size delta, so the rectangle moves.
    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    void SetAnchorMin(Vector2 anchor);
    void SetAnchorMax(Vector2 anchor);
    void SetAnchors(Vector2 min, Vector2 max);

    // The point of the rectangle, as a fraction of its size, that positions refer to, and around which it turns and
    // scales.
    Vector2 Pivot() const { return _pivot; }
    void SetPivot(Vector2 pivot);

    // The pivot's position relative to the anchors: a pivot in the middle is measured from the middle between them.
    Vector2 AnchoredPosition() const { return {_position.x, _position.y}; }
    void SetAnchoredPosition(Vector2 position);
    // How much larger the rectangle is than the one that its anchors span.
    Vector2 SizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vector2 delta);
    // The offsets of the lower left corner from the lower left anchor, and of the upper right corner from the upper
    // right one.
    Vector2 OffsetMin() const { return AnchoredPosition() - _sizeDelta * _pivot; }
    Vector2 OffsetMax() const { return AnchoredPosition() + _sizeDelta * (Vector2{1, 1} - _pivot); }
    void SetOffsets(Vector2 min, Vector2 max);

    // Setting a size keeps the anchors.
    Vector2 Size() const;
    void SetSize(Vector2 size);
    void SetWidth(float width);
    void SetHeight(float height);
    // In the object's own space.
    Rect LocalRect() const;

    // In the parent's space, whose origin is the parent's pivot.
    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    const Quaternion& LocalRotation() const { return _rotation; }
    void SetLocalRotation(const Quaternion& rotation);
    Vector3 LocalScale() const { return _scale; }
    void SetLocalScale(Vector3 scale);
    void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

    Vector3 WorldPosition() const;
    void SetWorldPosition(Vector3 position);
    Quaternion WorldRotation() const;
    void SetWorldRotation(const Quaternion& rotation);
    Vector3 WorldScale() const;

    // From the object's own space to the world.
    Matrix ToWorld() const;
    Vector3 ToWorld(Vector3 point) const { return ToWorld().Point(point); }
    Vector3 ToLocal(Vector3 worldPoint) const { return ToWorld().Inverse().Point(worldPoint); }
    // Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

    // For traversals from the root, which pass the parent's placement down instead of computing it again for each
    // object.
    struct Placement
    {
        Vector2 size;
        Vector2 pivot;
        Matrix toWorld;

        Rect LocalRect() const { return {Vector2() - size * pivot, size * (Vector2{1, 1} - pivot)}; }
    };
    Placement PlacementIn(const Placement& parent) const;
    Placement GetPlacement() const;

protected:
    RectTransform() = default;
    ~RectTransform() = default;

    // What has to be restored after a change of parents, so that the rectangle stays where it is on the screen.
    struct Kept
    {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
        Vector2 size;
    };
    Kept KeepPlace() const;
    void RestorePlace(const Kept& kept);

    const RectTransform* _parent = nullptr;

private:
    Vector2 ParentSize() const;
    Vector2 AnchorSpan() const;
    Vector2 SizeIn(Vector2 parentSize) const { return parentSize * AnchorSpan() + _sizeDelta; }
    Vector2 AnchorPointIn(Vector2 parentSize, Vector2 parentPivot) const;

    Vector2 _anchorMin = {0.5F, 0.5F};
    Vector2 _anchorMax = {0.5F, 0.5F};
    Vector2 _pivot = {0.5F, 0.5F};
    Vector2 _sizeDelta;
    Vector3 _position; // x and y: the anchored position; z: relative to the parent
    Quaternion _rotation;
    Vector3 _scale = {1, 1, 1};
};

} // namespace Platform
