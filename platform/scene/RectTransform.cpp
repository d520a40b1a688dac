#include "platform/scene/RectTransform.h"

#include "platform/scene/SceneObject.h"

namespace Platform
{
namespace
{

// Returns `a` unchanged if `b` is zero, which it is below a parent that is scaled to nothing.
float Ratio(float a, float b) { return b == 0 ? a : a / b; }
Vector3 Ratio(Vector3 a, Vector3 b) { return {Ratio(a.x, b.x), Ratio(a.y, b.y), Ratio(a.z, b.z)}; }

} // namespace

SceneObject& RectTransform::Object() { return static_cast<SceneObject&>(*this); }
const SceneObject& RectTransform::Object() const { return static_cast<const SceneObject&>(*this); }

void RectTransform::SetAnchorMin(Vector2 anchor) { SetAnchors(anchor, _anchorMax); }
void RectTransform::SetAnchorMax(Vector2 anchor) { SetAnchors(_anchorMin, anchor); }
void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    const Vector2 formerSpan = AnchorSpan();
    ChangePicture(_anchorMin, min);
    ChangePicture(_anchorMax, max);
    if (AnchorSpan() != formerSpan)
        Object().MarkLayoutChanged();
}

void RectTransform::SetPivot(Vector2 pivot) { ChangePicture(_pivot, pivot); }
void RectTransform::SetAnchoredPosition(Vector2 position)
{
    ChangePicture(_position, {position.x, position.y, _position.z});
}
void RectTransform::SetSizeDelta(Vector2 delta)
{
    if (ChangePicture(_sizeDelta, delta))
        Object().MarkLayoutChanged();
}

void RectTransform::SetOffsets(Vector2 min, Vector2 max)
{
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + _sizeDelta * _pivot);
}

Vector2 RectTransform::Size() const { return _anchorMin == _anchorMax ? _sizeDelta : SizeIn(ParentSize()); }
void RectTransform::SetSize(Vector2 size) { SetSizeDelta(size - ParentSize() * AnchorSpan()); }
void RectTransform::SetWidth(float width) { SetSizeDelta({width - ParentSize().x * AnchorSpan().x, _sizeDelta.y}); }
void RectTransform::SetHeight(float height) { SetSizeDelta({_sizeDelta.x, height - ParentSize().y * AnchorSpan().y}); }

Rect RectTransform::LocalRect() const { return Placement{Size(), _pivot, {}}.LocalRect(); }

Vector3 RectTransform::LocalPosition() const
{
    const Vector2 anchor = _parent ? AnchorPointIn(ParentSize(), _parent->_pivot) : Vector2();
    return {anchor.x + _position.x, anchor.y + _position.y, _position.z};
}

void RectTransform::SetLocalPosition(Vector3 position)
{
    const Vector2 anchor = _parent ? AnchorPointIn(ParentSize(), _parent->_pivot) : Vector2();
    ChangePicture(_position, {position.x - anchor.x, position.y - anchor.y, position.z});
}

void RectTransform::SetLocalRotation(const Quaternion& rotation) { ChangePicture(_rotation, rotation); }
void RectTransform::SetLocalScale(Vector3 scale) { ChangePicture(_scale, scale); }

Vector3 RectTransform::WorldPosition() const { return GetPlacement().toWorld.origin; }
void RectTransform::SetWorldPosition(Vector3 position)
{
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

Quaternion RectTransform::WorldRotation() const { return _parent ? _parent->WorldRotation() * _rotation : _rotation; }
void RectTransform::SetWorldRotation(const Quaternion& rotation)
{
    SetLocalRotation(_parent ? _parent->WorldRotation().Inverse() * rotation : rotation);
}

Vector3 RectTransform::WorldScale() const
{
    const Matrix matrix = ToWorld();
    const Quaternion back = WorldRotation().Inverse();
    return {(back * matrix.x).x, (back * matrix.y).y, (back * matrix.z).z};
}

Matrix RectTransform::ToWorld() const { return GetPlacement().toWorld; }

std::array<Vector3, 4> RectTransform::WorldCorners() const
{
    const Placement placement = GetPlacement();
    const auto [min, max] = placement.LocalRect();
    const Matrix& toWorld = placement.toWorld;
    return {
        toWorld.Point(min), toWorld.Point(Vector2{min.x, max.y}), toWorld.Point(max),
        toWorld.Point(Vector2{max.x, min.y})};
}

RectTransform::Placement RectTransform::PlacementIn(const Placement& parent) const
{
    const Vector2 anchor = AnchorPointIn(parent.size, parent.pivot);
    const Vector3 position{anchor.x + _position.x, anchor.y + _position.y, _position.z};
    return {SizeIn(parent.size), _pivot, parent.toWorld * Matrix::Of(position, _rotation, _scale)};
}

RectTransform::Placement RectTransform::GetPlacement() const
{
    return PlacementIn(_parent ? _parent->GetPlacement() : Placement());
}

RectTransform::Kept RectTransform::KeepPlace() const
{
    const Placement placement = GetPlacement();
    return {placement.toWorld.origin, WorldRotation(), WorldScale(), placement.size};
}

void RectTransform::RestorePlace(const Kept& kept)
{
    SetSize(kept.size);
    SetWorldPosition(kept.position);
    SetWorldRotation(kept.rotation);
    SetLocalScale(_parent ? Ratio(kept.scale, _parent->WorldScale()) : kept.scale);
}

Vector2 RectTransform::ParentSize() const { return _parent ? _parent->Size() : Vector2(); }

// Rounded to a millionth. Screens slide by their anchors, and rounding errors in their size would trigger a new layout
// and new meshes for everything on them.
Vector2 RectTransform::AnchorSpan() const
{
    constexpr Vector2 k_rounder{12, 12}; // adding and subtracting it rounds to 2^-20, the precision of floats near 12
    return _anchorMax - _anchorMin + k_rounder - k_rounder;
}

Vector2 RectTransform::AnchorPointIn(Vector2 parentSize, Vector2 parentPivot) const
{
    return parentSize * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parentPivot);
}

} // namespace Platform
