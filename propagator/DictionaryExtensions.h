#pragma once

#include "platform/reactive/ReactiveDictionary.h"

#include <concepts>
#include <ranges>
#include <set>
#include <type_traits>

namespace Propagator
{

// Observers are notified of each removal separately.
template <typename TKey, typename T, typename Condition>
void RemoveKeysIf(Platform::ReactiveDictionary<TKey, T>& dictionary, Condition condition)
{
    for (const TKey& key : dictionary.Keys())
        if (condition(key))
            dictionary.Remove(key);
}

template <typename TKey, typename T>
void RemoveKeysExcept(Platform::ReactiveDictionary<TKey, T>& dictionary, const std::type_identity_t<TKey>& keyToKeep)
{
    RemoveKeysIf(dictionary, [&](const TKey& key) { return !(key == keyToKeep); });
}

template <typename TKey, typename T, std::ranges::input_range Keys>
    requires(!std::convertible_to<const Keys&, TKey>)
void RemoveKeysExcept(Platform::ReactiveDictionary<TKey, T>& dictionary, const Keys& keysToKeep)
{
    const std::set<TKey> kept(std::ranges::begin(keysToKeep), std::ranges::end(keysToKeep));
    RemoveKeysIf(dictionary, [&](const TKey& key) { return !kept.contains(key); });
}

template <typename T>
void RemoveIntKeysFrom(Platform::ReactiveDictionary<int, T>& dictionary, int from)
{
    RemoveKeysIf(dictionary, [&](int key) { return key >= from; });
}

} // namespace Propagator
