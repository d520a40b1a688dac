#include "propagator/FunctionNode.h"

namespace Propagator
{

FunctionNode::FunctionNode(
    Propagator::NodeGraph& nodeGraph, std::function<void()> function, std::initializer_list<IObservable*> dependencies)
    : Node(nodeGraph), _function(std::move(function)), _subscriptions(*this)
{
    for (IObservable* dependency : dependencies)
        _subscriptions.SubscribeTo(*dependency);
}

void FunctionNode::Update()
{
    if (_function)
        _function();
}

void FunctionNode::Dispose()
{
    _subscriptions.Dispose();
    Node::Dispose();
}

SmartFunctionNode::SmartFunctionNode(Propagator::NodeGraph& nodeGraph, Function function)
    : Node(nodeGraph), _function(std::move(function)), _subscriptions(*this)
{}

void SmartFunctionNode::Update()
{
    _subscriptions.Track([this] {
        if (_function)
            _function(_subscriptions);
    });
}

void SmartFunctionNode::Dispose()
{
    _subscriptions.Dispose();
    Node::Dispose();
}

} // namespace Propagator
