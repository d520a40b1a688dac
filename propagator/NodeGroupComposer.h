#pragma once

#include "platform/reactive/CompositeDisposable.h"
#include "platform/reactive/Pool.h"
#include "platform/reactive/ReactiveDictionary.h"
#include "platform/reactive/ReactiveProperty.h"
#include "propagator/DynamicNode.h"
#include "propagator/FactoryNode.h"
#include "propagator/FactoryNodeFromKeys.h"
#include "propagator/FunctionNode.h"
#include "propagator/NodeGraph.h"
#include "propagator/PriorityProvider.h"
#include "propagator/ProxyNode.h"
#include "propagator/ReactiveMultiInput.h"
#include "propagator/ReadOnlyValueMapNode.h"
#include "propagator/ReadOnlyValueNode.h"

#include <concepts>
#include <functional>
#include <memory>
#include <utility>

namespace Propagator
{

template <typename TKey>
class DelayedDisposalFactoryNodeFromKeys;

// Builds a group of nodes. Each new node gets the group's next slot, and nodes run in the order of their slots: so make
// sources first, then their readers. The group owns everything made here.
//
//     auto count = composer.ReactiveProperty(0);
//     auto countValue = composer.Convert(count);
//     composer.SmartFunctionNode([=](auto& subscriptions) { view->SetText(GetValue(subscriptions, countValue)); });
//
// A node that depends on none of its neighbours may share the slot of the node before: composer.Parallel().Convert(…).
class NodeGroupComposer
{
public:
    NodeGroupComposer(
        Propagator::NodeGraph& nodeGraph, NodePriorityProvider& priorityProvider,
        Platform::CompositeDisposable& disposableObjects)
        : _nodeGraph(nodeGraph), _priorityProvider(priorityProvider), _disposableObjects(disposableObjects)
    {}

    Propagator::NodeGraph& NodeGraph() const { return _nodeGraph; }
    NodePriorityProvider& PriorityProvider() const { return _priorityProvider; }
    Platform::CompositeDisposable& DisposableObjects() const { return _disposableObjects; }

    // A composer that adds its nodes to the group's last slot, instead of opening a new slot for each node.
    NodeGroupComposer Parallel() const
    {
        NodeGroupComposer parallel(*this);
        parallel._opensSlots = false;
        return parallel;
    }

    // Writable sources. They aren't nodes and take no slot; Convert publishes them to the graph.

    template <typename T>
    std::shared_ptr<Platform::ReactiveProperty<T>> ReactiveProperty(T initialValue = T())
    {
        return AddTo(ValueMaker<T>::MakeProperty(std::move(initialValue)), _disposableObjects);
    }
    template <typename TKey, typename T>
    std::shared_ptr<Platform::ReactiveDictionary<TKey, T>> ReactiveDictionary()
    {
        return AddTo(Platform::MakePooled<Platform::ReactiveDictionary<TKey, T>>(), _disposableObjects);
    }
    template <typename T>
    std::shared_ptr<Propagator::ReactiveMultiInput<T>> ReactiveMultiInput()
    {
        return AddTo(Platform::MakePooled<Propagator::ReactiveMultiInput<T>>(), _disposableObjects);
    }
    template <typename T>
    std::shared_ptr<Propagator::ReactiveMultiInputValue<T>> ReactiveMultiInputValue()
    {
        return AddTo(Platform::MakePooled<Propagator::ReactiveMultiInputValue<T>>(), _disposableObjects);
    }

    // These publish a source as an IValue, which nodes can read.

    template <typename T>
    std::shared_ptr<IValue<T>> Convert(std::shared_ptr<Platform::ReadOnlyReactiveProperty<T>> property)
    {
        return Place(ValueMaker<T>::MakeNode(_nodeGraph, std::move(property)));
    }
    template <typename T>
    std::shared_ptr<IValue<T>> Convert(std::shared_ptr<Platform::ReactiveProperty<T>> property)
    {
        return Place(ValueMaker<T>::MakeNode(_nodeGraph, std::move(property)));
    }
    // If the property is written during a pass, readers are notified only at the start of the next pass.
    template <typename T>
    std::shared_ptr<IValue<T>> ConvertDelayed(std::shared_ptr<Platform::ReactiveProperty<T>> property)
    {
        return Make<ReadOnlyValueDelayedNode<T>>(std::move(property));
    }
    template <typename TKey, typename T>
    std::shared_ptr<IValueMap<TKey, T>> Convert(std::shared_ptr<Platform::ReactiveDictionary<TKey, T>> dictionary)
    {
        return Make<ReadOnlyValueMapNode<TKey, T>>(std::move(dictionary));
    }
    template <typename T>
    std::shared_ptr<IValue<Platform::SharedList<T>>> Convert(std::shared_ptr<Propagator::ReactiveMultiInput<T>> inputs)
    {
        return Make<MultiInputToListNode<T>>(std::move(inputs));
    }
    template <typename T>
    std::shared_ptr<IValue<Platform::SharedList<T>>>
    Convert(std::shared_ptr<Propagator::ReactiveMultiInputValue<T>> inputs)
    {
        return Make<MultiValueInputToListNode<T>>(std::move(inputs));
    }

    // Functions that run as nodes. The node is returned for callers that need its SetDirty.

    template <std::derived_from<IObservable>... Dependencies>
    std::shared_ptr<Propagator::FunctionNode>
    FunctionNode(std::function<void()> function, const std::shared_ptr<Dependencies>&... dependencies)
    {
        return Make<Propagator::FunctionNode>(
            std::move(function), std::initializer_list<IObservable*>{dependencies.get()...});
    }
    std::shared_ptr<Propagator::SmartFunctionNode> SmartFunctionNode(Propagator::SmartFunctionNode::Function function)
    {
        return Make<Propagator::SmartFunctionNode>(std::move(function));
    }
    std::shared_ptr<Propagator::ProxyNode> ProxyNode(std::shared_ptr<IProxyNodeObserver> observer)
    {
        return Make<Propagator::ProxyNode>(std::move(observer));
    }

    // Nodes that build and dispose groups as values change. factory(NodeGroupComposer&, …) composes a group.

    // One group for each index below the amount: factory(composer, int index).
    std::shared_ptr<Propagator::FactoryNode>
    FactoryNode(std::shared_ptr<IValue<int>> amount, Propagator::FactoryNode::Factory factory)
    {
        return Make<Propagator::FactoryNode>(std::move(amount), std::move(factory));
    }
    // One group for each key of a list: factory(composer, const TKey& key).
    template <typename Keys, typename TKey = KeyOf<Keys>>
    std::shared_ptr<FactoryNodeFromKeys<TKey>>
    FactoryNode(std::shared_ptr<Keys> keys, typename FactoryNodeFromKeys<TKey>::Factory factory)
    {
        return Make<FactoryNodeFromKeys<TKey>>(std::move(keys), std::move(factory));
    }
    // The same for groups that can delay their disposal, such as for an exit animation. Callers have to include
    // DelayedDisposalFactoryNodeFromKeys.h.
    template <typename Keys, typename Factory, typename TKey = KeyOf<Keys>>
    std::shared_ptr<DelayedDisposalFactoryNodeFromKeys<TKey>>
    DelayedDisposalFactoryNode(std::shared_ptr<Keys> keys, Factory factory)
    {
        return Make<DelayedDisposalFactoryNodeFromKeys<TKey>>(std::move(keys), std::move(factory));
    }
    // One group while the value is true: factory(composer).
    template <std::invocable<NodeGroupComposer&> Factory>
    std::shared_ptr<ToggleFactoryNode> SingleFactoryNode(std::shared_ptr<IValue<bool>> value, Factory factory)
    {
        return Make<ToggleFactoryNode>(std::move(value), std::move(factory));
    }
    // One group, rebuilt whenever one of up to three values changes: factory(composer, const T& value, …).
    template <typename T, std::invocable<NodeGroupComposer&, const T&> Factory>
    auto SingleFactoryNode(std::shared_ptr<IValue<T>> value, Factory factory)
    {
        return Make<Propagator::SingleFactoryNode<T>>(std::move(value), std::move(factory));
    }
    template <typename T0, typename T1, typename Factory>
    auto SingleFactoryNode(std::shared_ptr<IValue<T0>> value0, std::shared_ptr<IValue<T1>> value1, Factory factory)
    {
        return Make<Propagator::SingleFactoryNode<T0, T1>>(std::move(value0), std::move(value1), std::move(factory));
    }
    template <typename T0, typename T1, typename T2, typename Factory>
    auto SingleFactoryNode(
        std::shared_ptr<IValue<T0>> value0, std::shared_ptr<IValue<T1>> value1, std::shared_ptr<IValue<T2>> value2,
        Factory factory)
    {
        return Make<Propagator::SingleFactoryNode<T0, T1, T2>>(
            std::move(value0), std::move(value1), std::move(value2), std::move(factory));
    }
    // The node passes itself to each of `injectDynamicNodes`, so that they can request groups for the context. Pointer
    // is any kind of pointer to IInjectDynamicNode<TContext>. Pointers that are null when the node runs are skipped.
    template <typename TContext, typename Pointer>
    std::shared_ptr<Propagator::DynamicNode<TContext>>
    DynamicNode(TContext context, std::vector<Pointer> injectDynamicNodes)
    {
        return Make<Propagator::DynamicNode<TContext>>(
            std::move(context), [injected = std::move(injectDynamicNodes)](Propagator::DynamicNode<TContext>& node) {
                for (const Pointer& pointer : injected)
                    if (pointer)
                        pointer->Inject(node);
            });
    }

    void RegisterOnDispose(std::function<void()> callback)
    {
        _disposableObjects.Add(Platform::MakePooled<Platform::DisposableAction>(std::move(callback)));
    }

private:
    template <typename TNode, typename... Arguments>
    std::shared_ptr<TNode> Make(Arguments&&... arguments)
    {
        return Place(Platform::MakePooled<TNode>(_nodeGraph, std::forward<Arguments>(arguments)...));
    }
    template <typename TNode>
    std::shared_ptr<TNode> Place(std::shared_ptr<TNode> node)
    {
        PlaceNode(node);
        return node;
    }
    void PlaceNode(std::shared_ptr<Node> node);

    Propagator::NodeGraph& _nodeGraph;
    NodePriorityProvider& _priorityProvider;
    Platform::CompositeDisposable& _disposableObjects;
    bool _opensSlots = true;
};

// Adds an entry to a ReactiveMultiInput for as long as the composer's group exists.
template <typename Set>
void AddInput(NodeGroupComposer& composer, const std::shared_ptr<Set>& inputs, typename Set::Key key)
{
    composer.DisposableObjects().Add(AddInput(inputs, std::move(key)));
}

} // namespace Propagator
