#include "propagator/FunctionNode.h"

namespace Propagator
{

FunctionNode::FunctionNode(
    Propagator::NodeGraph& nodeGraph, std::function<void()> function, std::initializer_list<IObservable*> dependencies)
    : ObserverNode(nodeGraph), _function(std::move(function))
{
    _observations.reserve(dependencies.size());
    for (IObservable* dependency : dependencies)
        if (Platform::Notifier* changes = dependency ? dependency->Changes() : nullptr)
            _observations.emplace_back(*changes, *this);
}

void FunctionNode::Update()
{
    if (_function)
        _function();
}

void FunctionNode::Dispose()
{
    _observations.clear();
    Node::Dispose();
}

SmartFunctionNode::SmartFunctionNode(Propagator::NodeGraph& nodeGraph, Function function)
    : ObserverNode(nodeGraph), _function(std::move(function)), _subscriptions(*this)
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
