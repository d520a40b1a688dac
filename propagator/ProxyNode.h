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

// Does nothing itself: holds a slot in somebody's group and tells where it is placed and when the group ends.
class ProxyNode final : public Node
{
public:
    ProxyNode(Propagator::NodeGraph& nodeGraph, std::shared_ptr<IProxyNodeObserver> observer);

    void Update() override {}
    // The observer is told every time, also when nothing changes.
    void ChangePriority(Propagator::PriorityInterval interval) override;
    void Dispose() override;

private:
    std::shared_ptr<IProxyNodeObserver> _observer;
};

} // namespace Propagator
