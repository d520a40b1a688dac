#pragma once

#include "platform/container/Inject.h"
#include "platform/reactive/CompositeDisposable.h"
#include "platform/reactive/Pool.h"
#include "platform/reactive/ReactiveDictionary.h"
#include "platform/reactive/ReactiveProperty.h"
#include "propagator/NodeGraph.h"
#include "propagator/ReadOnlyValueMapNode.h"
#include "propagator/ReadOnlyValueNode.h"

#include <functional>
#include <memory>
#include <utility>

namespace Propagator
{

template <typename T>
class ReactivePropertyValueNodePair;
template <typename TKey, typename T>
class ReactiveDictionaryValueMapNodePair;

// Holds a part of the client's state. Services and the navigation tree write its fields, views read them:
//
//     class StaminaModel final : public ModelBase, public IObservableStamina
//     {
//     public:
//         using ModelBase::ModelBase;
//
//         void Spend(int amount) { _stamina.Set(_stamina.Get() - amount); }
//         const std::shared_ptr<IValue<int>>& Stamina() const override { return _stamina.Value(); }
//
//     private:
//         Field<int> _stamina{*this, 100};
//     };
class ModelBase : public Platform::IDisposable
{
public:
    // What the injector passes to the constructor. A model that takes more declares its own list.
    using Dependencies = Platform::Inject<Propagator::NodeGraph, Propagator::PriorityInterval>;

    ModelBase(Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval)
        : _nodeGraph(nodeGraph), _priorityInterval(priorityInterval)
    {}
    ModelBase(const ModelBase&) = delete;
    ModelBase& operator=(const ModelBase&) = delete;

    // Disposes the fields and everything else that the model owns, in order of creation. Fields can still be read.
    void Dispose() override { _disposableObjects.Dispose(); }

    Propagator::NodeGraph& NodeGraph() const { return _nodeGraph; }
    Propagator::PriorityInterval PriorityInterval() const { return _priorityInterval; }
    Platform::CompositeDisposable& DisposableObjects() { return _disposableObjects; }

protected:
    template <typename T>
    using Field = ReactivePropertyValueNodePair<T>;
    template <typename TKey, typename T>
    using MapField = ReactiveDictionaryValueMapNodePair<TKey, T>;

    // Runs the action when the model is disposed.
    void DisposableAction(std::function<void()> action)
    {
        _disposableObjects.Add(std::make_shared<Platform::DisposableAction>(std::move(action)));
    }

private:
    Propagator::NodeGraph& _nodeGraph;
    Propagator::PriorityInterval _priorityInterval;
    Platform::CompositeDisposable _disposableObjects;
};

// A writable value, and the node that publishes it.
template <typename T>
class ReactivePropertyValueNodePair
{
public:
    ReactivePropertyValueNodePair(NodeGraph& nodeGraph, PriorityInterval priorityInterval, T value = T())
        : _property(ValueMaker<T>::MakeProperty(std::move(value)))
    {
        const auto node = ValueMaker<T>::MakeNode(nodeGraph, _property);
        node->ChangePriority(priorityInterval);
        _node = node;
        _value = node;
    }
    // Makes a field of the model, and lets the model dispose it.
    explicit ReactivePropertyValueNodePair(ModelBase& model, T value = T())
        : ReactivePropertyValueNodePair(model.NodeGraph(), model.PriorityInterval(), std::move(value))
    {
        model.DisposableObjects().Add(_property);
        model.DisposableObjects().Add(_node);
    }

    const T& Get() const { return _property->Value(); }
    void Set(T value) { _property->SetValue(std::move(value)); }

    const std::shared_ptr<Platform::ReactiveProperty<T>>& ReactiveProperty() const { return _property; }
    const std::shared_ptr<IValue<T>>& Value() const { return _value; }

    void Dispose()
    {
        _property->Dispose();
        _node->Dispose();
    }

private:
    std::shared_ptr<Platform::ReactiveProperty<T>> _property;
    std::shared_ptr<Node> _node;
    std::shared_ptr<IValue<T>> _value; // the same object as _node
};

// A writable dictionary, and the node that publishes it.
template <typename TKey, typename T>
class ReactiveDictionaryValueMapNodePair
{
public:
    ReactiveDictionaryValueMapNodePair(NodeGraph& nodeGraph, PriorityInterval priorityInterval)
        : _dictionary(Platform::MakePooled<Platform::ReactiveDictionary<TKey, T>>())
    {
        const auto node = Platform::MakePooled<ReadOnlyValueMapNode<TKey, T>>(nodeGraph, _dictionary);
        node->ChangePriority(priorityInterval);
        _node = node;
        _valueMap = node;
    }
    // Makes a field of the model, and lets the model dispose it.
    explicit ReactiveDictionaryValueMapNodePair(ModelBase& model)
        : ReactiveDictionaryValueMapNodePair(model.NodeGraph(), model.PriorityInterval())
    {
        model.DisposableObjects().Add(_dictionary);
        model.DisposableObjects().Add(_node);
    }

    const std::shared_ptr<Platform::ReactiveDictionary<TKey, T>>& ReactiveDictionary() const { return _dictionary; }
    const std::shared_ptr<IValueMap<TKey, T>>& ValueMap() const { return _valueMap; }

    void Dispose()
    {
        _dictionary->Dispose();
        _node->Dispose();
    }

private:
    std::shared_ptr<Platform::ReactiveDictionary<TKey, T>> _dictionary;
    std::shared_ptr<Node> _node;
    std::shared_ptr<IValueMap<TKey, T>> _valueMap; // the same object as _node
};

} // namespace Propagator
