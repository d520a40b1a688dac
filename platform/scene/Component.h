#pragma once

#include "platform/scene/SceneObject.h"

#include <concepts>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

class CancellationSource;
class CancellationToken;
class FrameLoop;

// What an object does or shows. Made by SceneObject::Add alone and owned by its object.
//
// Hooks run on the main thread; what one throws is logged, and the others go on. An override may be protected, not
// private.
class Component
{
public:
    virtual ~Component();
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    // Valid from the constructor on.
    SceneObject& Object() { return _object; }
    const SceneObject& Object() const { return _object; }
    // So that a component can stand wherever its object is wanted: AddText(panel, …).
    operator SceneObject&() { return _object; }
    operator const SceneObject&() const { return _object; }

    // Disabled, it neither acts nor shows, whatever the object does.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    // Enabled, on an object that is active together with all its parents.
    bool IsActive() const { return _isEnabled && _object.IsActive(); }

protected:
    Component() : Component(Role::None) {}
    explicit Component(Role role);

    FrameLoop& Frames() const;
    // For what the component awaits: cancelled when it is destroyed.
    CancellationToken UntilDestroyed();

    // Once, as soon as the outermost template that makes the component has returned: all its fields are set.
    virtual void OnCreate() {}
    // Each time that the component turns active, and back. Both come in pairs, and only after OnCreate.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // Once, before the first update and before the object is first drawn.
    virtual void OnStart() {}
    // Every frame while active.
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    // Once, parents first. What the hook moves out of the dying tree lives on.
    virtual void OnDestroy() {}

private:
    friend class SceneObject;
    friend class Scenes;
    friend class Building;

    void Create();
    void RefreshActive();
    void End();
    void Call(void (Component::*hook)());

    static inline SceneObject* s_owner = nullptr; // of the component that is being made

    SceneObject& _object;
    std::unique_ptr<CancellationSource> _end; // made when first asked for
    const Role _role;
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isActive = false; // between OnEnable and OnDisable
    bool _hasStarted = false;
    bool _hasEnded = false;
    bool _updates = false; // overrides OnUpdate
    bool _lateUpdates = false;
    bool _isListed = false; // among those that Scenes updates
    bool _isLateListed = false;
};

namespace Detail
{

// Which of the hooks that run every frame a component has, so that the others cost nothing.
template <typename T>
struct HooksOf : T
{
    static constexpr bool Updates() { return !std::is_same_v<decltype(&HooksOf::OnUpdate), void (Component::*)()>; }
    static constexpr bool LateUpdates()
    {
        return !std::is_same_v<decltype(&HooksOf::OnLateUpdate), void (Component::*)()>;
    }
};
template <typename T>
    requires std::is_final_v<T>
struct HooksOf<T> // final: its hooks can't be checked
{
    static constexpr bool Updates() { return true; }
    static constexpr bool LateUpdates() { return true; }
};

} // namespace Detail

template <std::derived_from<Component> T, typename... Arguments>
T& SceneObject::Add(Arguments&&... arguments)
{
    Component::s_owner = this;
    auto component = std::make_unique<T>(std::forward<Arguments>(arguments)...);
    T& added = *component;
    Adopt(std::move(component), Detail::HooksOf<T>::Updates(), Detail::HooksOf<T>::LateUpdates());
    return added;
}

template <typename T>
T* SceneObject::Find() const
{
    for (const auto& component : _components)
        if (auto* found = dynamic_cast<T*>(component.get()))
            return found;
    return nullptr;
}

template <typename T>
T* SceneObject::FindAbove() const
{
    for (const SceneObject* object = this; object; object = object->Parent())
        if (T* found = object->Find<T>())
            return found;
    return nullptr;
}

template <typename T>
T* SceneObject::FindBelow() const
{
    if (T* found = Find<T>())
        return found;
    for (const auto& child : _children)
        if (T* found = child->FindBelow<T>())
            return found;
    return nullptr;
}

template <typename T>
std::vector<T*> SceneObject::FindAll() const
{
    std::vector<T*> found;
    for (const auto& component : _components)
        if (auto* match = dynamic_cast<T*>(component.get()))
            found.push_back(match);
    return found;
}

template <typename T>
std::vector<T*> SceneObject::FindAllBelow() const
{
    std::vector<T*> found = FindAll<T>();
    for (const auto& child : _children)
    {
        const std::vector<T*> below = child->FindAllBelow<T>();
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

template <std::derived_from<Component> T>
T& SceneObject::FindOrAdd()
{
    T* found = Find<T>();
    return found ? *found : Add<T>();
}

} // namespace Platform
