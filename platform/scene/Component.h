#pragma once

#include "platform/scene/SceneObject.h"

#include <concepts>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

class FrameLoop;

// A behaviour or visible part of a SceneObject, which owns it. Components are only created by SceneObject::Add.
//
// Hooks run on the main thread. If one throws, the exception is logged, and the other components' hooks still run.
// Overrides may be protected, but not private.
class Component
{
public:
    virtual ~Component();
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    // Valid from the constructor on.
    SceneObject& Object() { return _object; }
    const SceneObject& Object() const { return _object; }
    // Lets callers pass a component wherever its object is expected: AddText(panel, …).
    operator SceneObject&() { return _object; }
    operator const SceneObject&() const { return _object; }

    // A disabled component neither acts nor shows, even if its object is active.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    // True if the component is enabled, and its object and all parents are active.
    bool IsActive() const { return _isEnabled && _object.IsActive(); }

protected:
    Component() : Component(Role::None) {}
    explicit Component(Role role);

    FrameLoop& Frames() const;

    // Called once, when the outermost Template being built is complete, so that all fields are set (see Building).
    virtual void OnCreate() {}
    // OnEnable is called whenever the component becomes active, and OnDisable when it becomes inactive again. The first
    // call comes after OnCreate.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // Called once, before the first update and before the object is first drawn.
    virtual void OnStart() {}
    // Called every frame while active.
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    // Called once, parents first. Objects that the hook moves out of the dying tree survive.
    virtual void OnDestroy() {}

private:
    friend class SceneObject;
    friend class Scenes;
    friend class Building;

    void Create();
    void RefreshActive();
    void End();
    void Call(void (Component::*hook)());

    static inline SceneObject* s_owner = nullptr; // owner of the component under construction

    SceneObject& _object;
    const Role _role;
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isActive = false; // between OnEnable and OnDisable
    bool _hasStarted = false;
    bool _hasEnded = false;
    bool _updates = false; // overrides OnUpdate
    bool _lateUpdates = false;
    bool _isListed = false; // in Scenes' list of components to update
    bool _isLateListed = false;
};

namespace Detail
{

// Detects whether a component overrides the hooks that run every frame, so that components without them cost nothing.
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
struct HooksOf<T> // final classes can't be checked, so assume both hooks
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
