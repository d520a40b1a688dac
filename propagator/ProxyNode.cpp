#include "propagator/ProxyNode.h"

namespace Propagator
{

ProxyNode::ProxyNode(Propagator::NodeGraph& nodeGraph, std::shared_ptr<IProxyNodeObserver> observer)
    : Node(nodeGraph), _observer(std::move(observer))
{}

void ProxyNode::ChangePriority(Propagator::PriorityInterval interval)
{
    Node::ChangePriority(interval);
    _observer->OnChangePriority(interval);
}

void ProxyNode::Dispose()
{
    Node::Dispose();
    _observer->OnDispose();
}

} // namespace Propagator
