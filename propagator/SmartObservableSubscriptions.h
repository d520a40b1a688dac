#pragma once

#include "platform/reactive/Notifier.h"
#include "propagator/IsAbsent.h"
#include "propagator/IValue.h"

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Propagator
{

// What one node reads. Each run records its reads, so that exactly what the last run read wakes the node again.
class SmartObservableSubscriptions
{
public:
    explicit SmartObservableSubscriptions(Platform::IObserver& observer) : _observer(observer) {}
    SmartObservableSubscriptions(const SmartObservableSubscriptions&) = delete;
    SmartObservableSubscriptions& operator=(const SmartObservableSubscriptions&) = delete;

    // Also good between two runs; it then lasts until the end of the next run that doesn't read the same.
    void SubscribeTo(IObservable& observable)
    {
        if (Platform::Notifier* changes = observable.Changes())
            SubscribeTo(*changes);
    }
    void SubscribeTo(Platform::Notifier& notifier)
    {
        if (_readCount < _count && At(_readCount).Source() == &notifier)
            ++_readCount;
        else
            SubscribeOutOfOrder(notifier);
    }

    void StartUpdatingDependencies()
    {
        if (_isUpdatingDependencies)
            throw std::logic_error("Already updating dependencies");
        _isUpdatingDependencies = true;
        _readCount = 0;
    }
    // Drops what the run didn't read.
    void FinishUpdatingDependencies()
    {
        if (!_isUpdatingDependencies)
            throw std::logic_error("Not updating dependencies");
        _isUpdatingDependencies = false;
        if (_readCount < _count)
            DropUnread();
    }

    // One run from start to finish. One that fails is closed, too: then what the former run read still counts.
    template <typename Run>
    void Track(Run&& run)
    {
        StartUpdatingDependencies();
        try
        {
            run();
        }
        catch (...)
        {
            AbandonUpdatingDependencies();
            throw;
        }
        FinishUpdatingDependencies();
    }

    // Ends all subscriptions. Later reads subscribe again.
    void Dispose();

private:
    void SubscribeOutOfOrder(Platform::Notifier& notifier);
    bool IsSubscribedTo(const Platform::Notifier& notifier);
    std::uint32_t Find(const Platform::Notifier& notifier);
    void AbandonUpdatingDependencies();
    void DropUnread();

    Platform::Observation& At(std::uint32_t index)
    {
        return index < k_inPlace ? _inPlace[index] : _others[index - k_inPlace];
    }

    // What the current run has read so far, in its order, then what only the last run has read. Most nodes read few
    // values: those need no memory of their own.
    static constexpr std::uint32_t k_inPlace = 2;
    Platform::IObserver& _observer;
    std::uint32_t _readCount = 0;
    std::uint32_t _count = 0;
    std::array<Platform::Observation, k_inPlace> _inPlace;
    std::vector<Platform::Observation> _others;
    bool _isUpdatingDependencies = false;
};

// Reads a value inside a running node, and makes the node run again when it changes. A missing value reads as the
// default.
template <typename Value>
typename Value::ValueType GetValue(
    SmartObservableSubscriptions& subscriptions, const std::shared_ptr<Value>& value,
    typename Value::ValueType defaultValue = {})
{
    if (!value)
        return defaultValue;
    subscriptions.SubscribeTo(*value);
    return value->GetSilently();
}

// The same for one key. A key that the map doesn't hold reads as T(); the default is for a missing map or a null key.
template <typename Map>
typename Map::MappedType GetValue(
    SmartObservableSubscriptions& subscriptions, const std::shared_ptr<Map>& valueMap, const typename Map::KeyType& key,
    typename Map::MappedType defaultValue = {})
{
    if (!valueMap || IsAbsent(key))
        return defaultValue;
    subscriptions.SubscribeTo(valueMap->GetObservable(key));
    return valueMap->GetSilently(key);
}

template <typename Map, typename Key = std::optional<typename Map::KeyType>>
    requires std::same_as<Key, std::optional<typename Map::KeyType>>
typename Map::MappedType GetValue(
    SmartObservableSubscriptions& subscriptions, const std::shared_ptr<Map>& valueMap, const Key& key,
    typename Map::MappedType defaultValue = {})
{
    return key ? GetValue(subscriptions, valueMap, *key, std::move(defaultValue)) : defaultValue;
}

} // namespace Propagator
