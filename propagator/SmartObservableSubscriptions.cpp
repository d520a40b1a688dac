#include "propagator/SmartObservableSubscriptions.h"

#include <stdexcept>

namespace Propagator
{

void SmartObservableSubscriptions::SubscribeOutOfOrder(Platform::Notifier& notifier)
{
    const auto unread = _observations.begin() + static_cast<std::ptrdiff_t>(_readCount);
    auto found = std::find_if(_observations.begin(), _observations.end(), [&](const auto& observation) {
        return observation.Source() == &notifier;
    });
    if (found < unread)
        return;
    if (found == _observations.end())
    {
        const auto index = _readCount;
        _observations.emplace_back(notifier, _observer);
        std::swap(_observations[index], _observations.back());
    }
    else
        std::swap(*unread, *found);
    ++_readCount;
}

void SmartObservableSubscriptions::StartUpdatingDependencies()
{
    if (_isUpdatingDependencies)
        throw std::logic_error("Already updating dependencies");
    _isUpdatingDependencies = true;
    _readCount = 0;
}

void SmartObservableSubscriptions::FinishUpdatingDependencies()
{
    if (!_isUpdatingDependencies)
        throw std::logic_error("Not updating dependencies");
    _isUpdatingDependencies = false;
    if (_readCount < _observations.size())
        _observations.erase(_observations.begin() + static_cast<std::ptrdiff_t>(_readCount), _observations.end());
}

void SmartObservableSubscriptions::AbandonUpdatingDependencies()
{
    _isUpdatingDependencies = false;
    _readCount = _observations.size();
}

void SmartObservableSubscriptions::Dispose()
{
    _observations.clear();
    _readCount = 0;
}

} // namespace Propagator
