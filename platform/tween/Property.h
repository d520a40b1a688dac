#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/RectTransform.h"

#include <array>
#include <cstdint>

namespace Platform
{

// A property that tweens can animate. `numbers` has an id for each component of the value, such as PositionX: a new
// tween takes over the ids that it shares with older tweens, which go on with the rest. Any library can define
// properties for its own types, with numbers below 255 that the type's base classes don't use.
template <typename Target, typename Value>
struct Property
{
    std::array<std::uint8_t, 4> numbers;
    Value (*get)(const Target&);
    void (*set)(Target&, const Value&);
};

namespace Detail
{

// Values for Property::numbers. The anchored and the local position share theirs, because both set the object's
// position.
enum RectNumber : std::uint8_t
{
    PositionX,
    PositionY,
    PositionZ,
    RotationX,
    RotationY,
    RotationZ,
    ScaleX,
    ScaleY,
    ScaleZ,
    SizeX,
    SizeY,
    AnchorMinX,
    AnchorMinY,
    AnchorMaxX,
    AnchorMaxY,
};

} // namespace Detail

inline constexpr Property<RectTransform, Vector2> k_anchorMin{
    {Detail::AnchorMinX, Detail::AnchorMinY},
    [](const RectTransform& rectangle) { return rectangle.AnchorMin(); },
    [](RectTransform& rectangle, const Vector2& value) { rectangle.SetAnchorMin(value); }};
inline constexpr Property<RectTransform, Vector2> k_anchorMax{
    {Detail::AnchorMaxX, Detail::AnchorMaxY},
    [](const RectTransform& rectangle) { return rectangle.AnchorMax(); },
    [](RectTransform& rectangle, const Vector2& value) { rectangle.SetAnchorMax(value); }};
inline constexpr Property<RectTransform, Vector2> k_anchoredPosition{
    {Detail::PositionX, Detail::PositionY},
    [](const RectTransform& rectangle) { return rectangle.AnchoredPosition(); },
    [](RectTransform& rectangle, const Vector2& value) { rectangle.SetAnchoredPosition(value); }};
inline constexpr Property<RectTransform, float> k_anchoredX{
    {Detail::PositionX},
    [](const RectTransform& rectangle) { return rectangle.AnchoredPosition().x; },
    [](RectTransform& rectangle, const float& value) {
        rectangle.SetAnchoredPosition({value, rectangle.AnchoredPosition().y});
    }};
inline constexpr Property<RectTransform, float> k_anchoredY{
    {Detail::PositionY},
    [](const RectTransform& rectangle) { return rectangle.AnchoredPosition().y; },
    [](RectTransform& rectangle, const float& value) {
        rectangle.SetAnchoredPosition({rectangle.AnchoredPosition().x, value});
    }};
inline constexpr Property<RectTransform, Vector2> k_sizeDelta{
    {Detail::SizeX, Detail::SizeY},
    [](const RectTransform& rectangle) { return rectangle.SizeDelta(); },
    [](RectTransform& rectangle, const Vector2& value) { rectangle.SetSizeDelta(value); }};
inline constexpr Property<RectTransform, Vector3> k_localPosition{
    {Detail::PositionX, Detail::PositionY, Detail::PositionZ},
    [](const RectTransform& rectangle) { return rectangle.LocalPosition(); },
    [](RectTransform& rectangle, const Vector3& value) { rectangle.SetLocalPosition(value); }};
inline constexpr Property<RectTransform, Vector3> k_worldPosition{
    {Detail::PositionX, Detail::PositionY, Detail::PositionZ},
    [](const RectTransform& rectangle) { return rectangle.WorldPosition(); },
    [](RectTransform& rectangle, const Vector3& value) { rectangle.SetWorldPosition(value); }};
// In degrees. Values beyond 360 make several turns.
inline constexpr Property<RectTransform, Vector3> k_rotation{
    {Detail::RotationX, Detail::RotationY, Detail::RotationZ},
    [](const RectTransform& rectangle) { return rectangle.LocalRotation().ToDegrees(); },
    [](RectTransform& rectangle, const Vector3& value) { rectangle.SetLocalRotation(Quaternion::FromDegrees(value)); }};
inline constexpr Property<RectTransform, Vector3> k_scale{
    {Detail::ScaleX, Detail::ScaleY, Detail::ScaleZ},
    [](const RectTransform& rectangle) { return rectangle.LocalScale(); },
    [](RectTransform& rectangle, const Vector3& value) { rectangle.SetLocalScale(value); }};

inline constexpr Property<CanvasGroup, float> k_alpha{
    {0},
    [](const CanvasGroup& group) { return group.Alpha(); },
    [](CanvasGroup& group, const float& value) { group.SetAlpha(value); }};

} // namespace Platform
