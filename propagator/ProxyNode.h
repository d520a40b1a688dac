#pragma once

#include "propagator/Node.h"

#include <memory>

namespace Propagator
{

class IProxyNodeObserver
{
public:
    virtual ~IProxyNodeObserver() = default;
    virtual void OnChangePriority(PriorityInterval interval) = 0;
    virtual void OnDispose() = 0;
};

// Does no work of its own: it occupies a slot in a group, and notifies its observer when the group's priority interval
// is set or the group is disposed.
class ProxyNode final : public Node
{
public:
    ProxyNode(Propagator::NodeGraph& nodeGraph, std::shared_ptr<IProxyNodeObserver> observer);

    void Update() override {}
    // Notifies the observer even if the interval is unchanged.
    void ChangePriority(Propagator::PriorityInterval interval) override;
    void Dispose() override;

private:
    std::shared_ptr<IProxyNodeObserver> _observer;
};

} // namespace Propagator
