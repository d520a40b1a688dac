// Scene objects that are destroyed together with a node group of the reactive graph.
#pragma once

#include "platform/scene/ComponentPool.h"
#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"

#include <memory>

namespace ZUB
{

namespace Detail
{

template <typename T>
T& Own(Propagator::NodeGroupComposer& composer, T& instance)
{
    composer.RegisterOnDispose([instance = Platform::Ref(instance)] { Destroy(instance); });
    return instance;
}

} // namespace Detail

// Like Platform::Instantiate, but the instance is destroyed with the composer's group.
template <typename T>
T& Instantiate(
    Propagator::NodeGroupComposer& composer, const Platform::Template<T>& source, Platform::SceneObject& parent)
{
    return Detail::Own(composer, Platform::Instantiate(source, parent));
}
template <typename T>
T& Instantiate(Propagator::NodeGroupComposer& composer, const Platform::Template<T>& source)
{
    return Detail::Own(composer, Platform::Instantiate(source));
}

// The pool's idle instances are destroyed with the composer's group.
template <typename T>
std::shared_ptr<Platform::ComponentPool<T>> MakePool(
    Propagator::NodeGroupComposer& composer, const Platform::Template<T>& source, Platform::SceneObject& parent,
    int capacity)
{
    auto pool = std::make_shared<Platform::ComponentPool<T>>(source, parent, capacity);
    composer.RegisterOnDispose([pool] { pool->Clear(); });
    return pool;
}

// Takes an instance from the pool. It is returned when the composer's group ends.
template <typename T>
T& Borrow(
    Propagator::NodeGroupComposer& composer, const std::shared_ptr<Platform::ComponentPool<T>>& pool,
    Platform::SceneObject& parent)
{
    T& instance = pool->Take(parent);
    composer.RegisterOnDispose([pool, instance = Platform::Ref(instance)] { pool->Return(instance); });
    return instance;
}

} // namespace ZUB
