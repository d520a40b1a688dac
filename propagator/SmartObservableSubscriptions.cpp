#include "propagator/SmartObservableSubscriptions.h"

namespace Propagator
{

// Walks this node's subscriptions and the notifier's observers in parallel, because one of the two lists is nearly
// always short.
bool SmartObservableSubscriptions::IsSubscribedTo(const Platform::Notifier& notifier)
{
    const Platform::Observation* theirs = notifier.First();
    for (std::uint32_t index = 0; index < _count && theirs; ++index, theirs = theirs->Next())
        if (At(index).Source() == &notifier || theirs->Observer() == &_observer)
            return true;
    return false;
}

std::uint32_t SmartObservableSubscriptions::Find(const Platform::Notifier& notifier)
{
    std::uint32_t index = 0;
    while (index < _count && At(index).Source() != &notifier)
        ++index;
    return index;
}

void SmartObservableSubscriptions::SubscribeOutOfOrder(Platform::Notifier& notifier)
{
    const std::uint32_t index = IsSubscribedTo(notifier) ? Find(notifier) : _count;
    if (index < _readCount)
        return; // the current run has read this value before
    if (index == _count)
    {
        ++_count;
        if (index >= k_inlineCapacity)
            _others.emplace_back();
        At(index) = Platform::Observation(notifier, _observer);
    }
    if (index != _readCount)
        std::swap(At(index), At(_readCount));
    ++_readCount;
}

void SmartObservableSubscriptions::AbandonUpdatingDependencies()
{
    _isUpdatingDependencies = false;
    _readCount = _count;
}

void SmartObservableSubscriptions::Dispose()
{
    _readCount = 0;
    DropUnread();
}

void SmartObservableSubscriptions::DropUnread()
{
    for (std::uint32_t index = _readCount; index < _count; ++index)
        At(index).Stop();
    _count = _readCount;
    if (_others.size() > 0)
        _others.resize(_count > k_inlineCapacity ? _count - k_inlineCapacity : 0);
}

} // namespace Propagator
