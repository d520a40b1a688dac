#pragma once

#include "platform/scene/Template.h"

#include <string>
#include <vector>

namespace Platform
{

// Reuses instances of a Template. Idle instances are inactive children of an object that the pool creates. The last one
// returned is the first to be reused.
template <typename T>
class ComponentPool
{
public:
    ComponentPool(const Template<T>& source, SceneObject& parent, int capacity)
        : _template(source), _idleParent(parent.AddChild(std::string(source.Name()) + " Pool"))
    {
        for (int i = 0; i < capacity; ++i)
            Return(Instantiate(_template, *_idleParent));
    }
    ~ComponentPool()
    {
        Clear();
        Destroy(_idleParent);
    }
    ComponentPool(const ComponentPool&) = delete;
    ComponentPool& operator=(const ComponentPool&) = delete;

    // Returns an instance below the parent. It is inactive: the caller fills it in and then activates it.
    T& Take(SceneObject& parent)
    {
        while (!_idle.empty())
        {
            const Ref<T> instance = _idle.back();
            _idle.pop_back();
            if (!instance)
                continue;
            instance->Object().SetParent(&parent, Keep::Values);
            return *instance;
        }
        T& instance = Instantiate(_template, parent);
        instance.Object().SetActive(false);
        return instance;
    }

    // Ignores an instance that was destroyed meanwhile.
    void Return(const Ref<T>& instance)
    {
        if (!instance)
            return;
        instance->Object().SetActive(false);
        if (_idleParent)
            instance->Object().SetParent(_idleParent.Get(), Keep::Values);
        _idle.push_back(instance);
    }

    // Destroys the idle instances, but none that are in use.
    void Clear()
    {
        for (const Ref<T>& instance : std::exchange(_idle, {}))
            Destroy(instance);
    }

private:
    Template<T> _template;
    Ref<SceneObject> _idleParent;
    std::vector<Ref<T>> _idle;
};

} // namespace Platform
