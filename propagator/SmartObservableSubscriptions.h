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

// Automatic dependency tracking for one node: each run records what it reads, and only a change of these values makes
// the node run again.
class SmartObservableSubscriptions
{
public:
    explicit SmartObservableSubscriptions(Platform::IObserver& observer) : _observer(observer) {}
    SmartObservableSubscriptions(const SmartObservableSubscriptions&) = delete;
    SmartObservableSubscriptions& operator=(const SmartObservableSubscriptions&) = delete;

    // Records that the current run reads the value. A call between two runs also subscribes, until the end of a run
    // that doesn't read the value.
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
    // Unsubscribes from the values that the run didn't read.
    void FinishUpdatingDependencies()
    {
        if (!_isUpdatingDependencies)
            throw std::logic_error("Not updating dependencies");
        _isUpdatingDependencies = false;
        if (_readCount < _count)
            DropUnread();
    }

    // Tracks one run from start to finish. If it throws, the subscriptions of the previous run are kept as well.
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
        return index < k_inlineCapacity ? _inPlace[index] : _others[index - k_inlineCapacity];
    }

    // Subscriptions that the current run has used come first, in order; those left from the previous run follow.
    // Most nodes read few values, so the first subscriptions are stored in place, without an allocation.
    static constexpr std::uint32_t k_inlineCapacity = 2;
    Platform::IObserver& _observer;
    std::uint32_t _readCount = 0;
    std::uint32_t _count = 0;
    std::array<Platform::Observation, k_inlineCapacity> _inPlace;
    std::vector<Platform::Observation> _others;
    bool _isUpdatingDependencies = false;
};

// Reads a value inside a running node, and makes the node run again when the value changes. Returns `defaultValue` if
// the pointer is null.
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

// Reads one key of a map in the same way. Returns T() if the map lacks the key, and `defaultValue` if the map's pointer
// or the key is null.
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
