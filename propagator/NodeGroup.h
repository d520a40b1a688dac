#pragma once

#include "platform/reactive/CompositeDisposable.h"
#include "propagator/PriorityProvider.h"

namespace Propagator
{

// Nodes and other disposables that were composed together. They share a priority interval and a lifetime.
class NodeGroup : public Platform::IDisposable
{
public:
    Propagator::PriorityProvider& PriorityProvider() { return _priorityProvider; }
    Platform::CompositeDisposable& DisposableObjects() { return _disposableObjects; }

    void SetPriorityInterval(PriorityInterval interval) { _priorityProvider.SetPriorityInterval(interval); }
    void Dispose() override
    {
        _disposableObjects.Dispose();
        _priorityProvider.Clear();
    }

private:
    Propagator::PriorityProvider _priorityProvider;
    Platform::CompositeDisposable _disposableObjects;
};

} // namespace Propagator
