#pragma once

#include "platform/tween/Ease.h"
#include "platform/tween/Property.h"

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>

namespace Platform
{

enum class Loop : std::uint8_t
{
    Restart,
    PingPong
};

inline constexpr int k_forever = -1;

namespace Detail
{
class TweenList;
}

// A handle to a running or pending tween. Copies refer to the same tween. Once it has ended, calls do nothing.
//
//     Tween(root, k_scale, Vector3{1, 1, 1}, 0.2F).Easing(Ease::OutBack).Then([view] { … });
//
// A tween starts at the next update, or after its delay, before any tween moves or completes in that update. It reads
// its start value then, and older tweens stop changing the numbers that it changes (see Property). A tween that has no
// numbers left, or whose target is destroyed, ends without calling Then. A tween to the value that the property already
// has still lasts its full duration.
class TweenHandle
{
public:
    TweenHandle() = default;

    // The default is Ease::OutQuad.
    TweenHandle Easing(Ease ease, float overshoot = k_defaultOvershoot) const;
    TweenHandle After(float seconds) const;                        // waits before it starts
    TweenHandle Times(int count, Loop loop = Loop::Restart) const; // count may be k_forever
    // Called once, when the tween has reached its end, but not if it was stopped or replaced by a newer tween.
    TweenHandle Then(std::function<void()> completed) const;

    // Ends the tween at its current value, without calling Then.
    void Stop() const;
    bool IsRunning() const;

private:
    friend class Detail::TweenList;
    explicit TweenHandle(std::uint64_t id) : _id(id) {}

    std::uint64_t _id = 0;
};

namespace Detail
{

using TweenNumbers = std::array<float, 4>;
inline constexpr std::uint8_t k_ownNumber = 255; // for values that no other tween changes

// A type-erased Property.
struct TweenAccess
{
    std::array<std::uint8_t, 4> numbers;
    int count;
    TweenNumbers (*get)(const void* property, const void* target);
    void (*set)(const void* property, void* target, const TweenNumbers& value);
    const void* property;
};

inline TweenNumbers ToNumbers(float value) { return {value}; }
inline TweenNumbers ToNumbers(Vector2 value) { return {value.x, value.y}; }
inline TweenNumbers ToNumbers(Vector3 value) { return {value.x, value.y, value.z}; }
inline TweenNumbers ToNumbers(const Color& value) { return {value.r, value.g, value.b, value.a}; }
template <typename Value>
Value FromNumbers(const TweenNumbers& n)
{
    if constexpr (std::is_same_v<Value, float>)
        return n[0];
    else if constexpr (std::is_same_v<Value, Vector2>)
        return {n[0], n[1]};
    else if constexpr (std::is_same_v<Value, Vector3>)
        return {n[0], n[1], n[2]};
    else
        return {n[0], n[1], n[2], n[3]};
}

// Identifies a component or a rectangle: the same address, whichever base class it is passed as.
inline const void* TargetOf(const Component& component) { return &component; }
inline const void* TargetOf(const RectTransform& rectangle) { return &rectangle; }

// The property that a tween changes.
struct TweenTarget
{
    Ref<SceneObject> object; // null once the target is destroyed
    const void* identity;    // TargetOf(target)
    void* address;
    TweenAccess access;
    std::shared_ptr<const void> kept = nullptr; // owns whatever the access functions need
};

TweenHandle StartTween(TweenTarget target, const TweenNumbers& to, float seconds);

} // namespace Detail

// Animates a property of an object or component to a value. The property must be a constant with static storage. Does
// nothing if the target is null.
template <typename Target, typename Value>
TweenHandle
Tween(const Ref<Target>& target, const Property<Target, Value>& property, std::type_identity_t<Value> to, float seconds)
{
    using Of = Property<Target, Value>;
    Target* const alive = target.Get();
    if (!alive)
        return {};
    const Detail::TweenAccess access{
        property.numbers, static_cast<int>(sizeof(Value) / sizeof(float)),
        [](const void* of, const void* from) {
            return Detail::ToNumbers(static_cast<const Of*>(of)->get(*static_cast<const Target*>(from)));
        },
        [](const void* of, void* on, const Detail::TweenNumbers& value) {
            static_cast<const Of*>(of)->set(*static_cast<Target*>(on), Detail::FromNumbers<Value>(value));
        },
        &property};
    return Detail::StartTween(
        {alive->Object(), Detail::TargetOf(*alive), alive, access}, Detail::ToNumbers(to), seconds);
}
template <typename Derived, typename Target, typename Value>
    requires std::derived_from<Derived, Target>
TweenHandle Tween(
    const Ref<Derived>& target, const Property<Target, Value>& property, std::type_identity_t<Value> to, float seconds)
{
    return Tween(Ref<Target>(target), property, to, seconds);
}
template <typename Derived, typename Target, typename Value>
    requires std::derived_from<Derived, Target>
TweenHandle
Tween(Derived& target, const Property<Target, Value>& property, std::type_identity_t<Value> to, float seconds)
{
    return Tween(Ref<Target>(target), property, to, seconds);
}

// Calls the function with the interpolated number. The tween belongs to the owner's rectangle (see StopTweens), and
// ends when the owner is destroyed.
TweenHandle TweenNumber(SceneObject& owner, float from, float to, float seconds, std::function<void(float)> change);

namespace Detail
{

void StopTweens(const void* target);
bool IsTweening(const void* target);

} // namespace Detail

// Stops all tweens of an object's rectangle, or of one component, including those of playing sequences. Tweens of the
// object's other components go on.
template <typename T>
void StopTweens(const Ref<T>& target)
{
    if (T* alive = target.Get())
        Detail::StopTweens(Detail::TargetOf(*alive));
}
template <typename T>
    requires std::derived_from<T, Component> || std::derived_from<T, RectTransform>
void StopTweens(const T& target)
{
    Detail::StopTweens(Detail::TargetOf(target));
}
template <typename T>
bool IsTweening(const Ref<T>& target)
{
    T* const alive = target.Get();
    return alive && Detail::IsTweening(Detail::TargetOf(*alive));
}
template <typename T>
    requires std::derived_from<T, Component> || std::derived_from<T, RectTransform>
bool IsTweening(const T& target)
{
    return Detail::IsTweening(Detail::TargetOf(target));
}

} // namespace Platform
