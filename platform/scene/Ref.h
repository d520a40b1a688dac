#pragma once

#include <compare>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <vector>

namespace Platform
{

class SceneObject;

namespace Detail
{

// A generational index: identifies the object that has or had a slot. A slot's number changes whenever its object is
// destroyed.
struct SlotHandle
{
    std::uint32_t slot = 0;
    std::uint32_t number = 0; // the generation; 0 for no object

    static SlotHandle Begin();
    void End();  // makes all references to the object null
    void Free(); // lets another object have the slot

    bool IsOver() const { return s_numbers[slot] != number || number == 0; }
    friend auto operator<=>(const SlotHandle&, const SlotHandle&) = default;

    static std::vector<std::uint32_t>& s_numbers; // lives as long as the program
};

template <typename T>
concept PartOfObject = requires(T& part) {
    { part.Object() } -> std::same_as<SceneObject&>;
};

} // namespace Detail

// A weak reference to a scene object or one of its components, which reads as null once the object is destroyed. As
// cheap to copy as a pointer.
template <typename T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target)
    {
        if (target)
            _life = target->Object().Lifetime();
    }
    Ref(T& target) : Ref(&target) {}
    template <std::derived_from<T> Other>
    Ref(const Ref<Other>& other) : _target(other._target), _life(other._life)
    {}
    // A reference to an object can be set from one of its components.
    template <Detail::PartOfObject Component>
        requires std::same_as<T, SceneObject>
    Ref(Component& component) : Ref(component.Object())
    {}
    template <typename Component>
        requires std::same_as<T, SceneObject>
    Ref(const Ref<Component>& component) : Ref(component ? &component->Object() : nullptr)
    {}

    T* Get() const { return _life.IsOver() ? nullptr : _target; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }

    // Compares identity: when the target is destroyed, a reference stays equal to its copies, and unequal to an empty
    // one.
    friend bool operator==(const Ref& a, const Ref& b) { return a._target == b._target && a._life == b._life; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
    // For use as a key. The order stays the same when the target is destroyed.
    friend bool operator<(const Ref& a, const Ref& b)
    {
        return a._life != b._life ? a._life < b._life : std::less<>()(a._target, b._target);
    }

private:
    template <typename>
    friend class Ref;

    T* _target = nullptr;
    Detail::SlotHandle _life;
};

} // namespace Platform
