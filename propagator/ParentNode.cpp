#include "propagator/ParentNode.h"

#include "platform/base/Bin.h"
#include "propagator/IValue.h"
#include "propagator/NodeGroup.h"
#include "propagator/NodeGroupComposer.h"

namespace Propagator
{
namespace
{

void End(const std::shared_ptr<NodeGroup>& child)
{
    Platform::Bin::Add(child);
    child->Dispose();
}

} // namespace

ParentNode::ParentNode(Propagator::NodeGraph& nodeGraph, std::initializer_list<IObservable*> dependencies)
    : Node(nodeGraph), _subscriptions(*this)
{
    for (IObservable* dependency : dependencies)
        _subscriptions.SubscribeTo(*dependency);
}

ParentNode::~ParentNode() = default;

std::shared_ptr<NodeGroup> ParentNode::AddChild(const Build& build)
{
    auto child = std::make_shared<NodeGroup>();
    NodeGroupComposer composer(*NodeGraph(), child->PriorityProvider(), child->DisposableObjects());
    build(composer);
    if (PriorityInterval().IsValid())
        child->SetPriorityInterval(PriorityInterval());
    if (IsDisposed())
        End(child);
    else
        _children.push_back(child);
    return child;
}

void ParentNode::RemoveChild(std::size_t index)
{
    const auto child = std::move(_children[index]);
    _children.erase(_children.begin() + static_cast<std::ptrdiff_t>(index));
    End(child);
}

void ParentNode::RemoveChild(const std::shared_ptr<NodeGroup>& child)
{
    const auto found = std::find(_children.begin(), _children.end(), child);
    if (found != _children.end())
        RemoveChild(static_cast<std::size_t>(found - _children.begin()));
}

void ParentNode::ChangePriority(Propagator::PriorityInterval interval)
{
    Node::ChangePriority(interval);
    for (const auto& child : std::vector(_children))
        child->SetPriorityInterval(interval);
}

void ParentNode::Dispose()
{
    Node::Dispose();
    _subscriptions.Dispose();
    for (auto& child : std::exchange(_children, {}))
        End(child);
}

} // namespace Propagator
