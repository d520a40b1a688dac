#pragma once

#include "platform/reactive/Subject.h"

#include <map>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Platform
{

// One change of a dictionary. The old value is null for an added entry, the new value for a removed entry. When the
// dictionary was cleared, all three are null.
template <typename TKey, typename T>
struct DictionaryChange
{
    const TKey* key = nullptr;
    const T* oldValue = nullptr;
    const T* newValue = nullptr;
};

// An observable map that reports each change at once. Keys need operator<, but iteration follows the order of
// insertion, where a new entry takes the slot that was vacated last.
template <typename TKey, typename T>
class ReactiveDictionary : public IDisposable
{
    struct Item
    {
        T value;
        std::size_t place;
    };
    using Index = std::map<TKey, Item>;

public:
    using Key = TKey;
    using Value = T;
    using Change = DictionaryChange<TKey, T>;
    struct Entry
    {
        const TKey& key;
        const T& value;
    };
    class Iterator;

    int Count() const { return static_cast<int>(_index.size()); }
    bool ContainsKey(const TKey& key) const { return _index.contains(key); }

    // Null if the key is absent. The pointer is valid until the entry is next written.
    const T* Find(const TKey& key) const
    {
        const auto found = _index.find(key);
        return found == _index.end() ? nullptr : &found->second.value;
    }

    std::vector<TKey> Keys() const
    {
        std::vector<TKey> keys;
        keys.reserve(_index.size());
        for (const Entry entry : *this)
            keys.push_back(entry.key);
        return keys;
    }

    // For loops such as: for (const auto& [key, value] : dictionary). Don't change the dictionary while iterating.
    Iterator begin() const { return {_places.data(), _places.data() + _places.size()}; }
    Iterator end() const { return {_places.data() + _places.size(), _places.data() + _places.size()}; }

    void Add(TKey key, T value)
    {
        if (ContainsKey(key))
            throw std::invalid_argument("An item with the same key has already been added.");
        Insert(std::move(key), std::move(value));
    }

    // Adds or replaces.
    void Set(TKey key, T value)
    {
        const auto found = _index.find(key);
        if (found == _index.end())
            return Insert(std::move(key), std::move(value));
        const T oldValue = std::exchange(found->second.value, value);
        _changed.OnNext({&key, &oldValue, &value});
    }

    bool Remove(TKey key)
    {
        const auto found = _index.find(key);
        if (found == _index.end())
            return false;
        const T oldValue = std::move(found->second.value);
        _places[found->second.place] = nullptr;
        _vacated.push_back(found->second.place);
        _index.erase(found);
        _changed.OnNext({&key, &oldValue, nullptr});
        _countChanged.OnNext(Count());
        return true;
    }

    void Clear()
    {
        const bool hadEntries = Count() > 0;
        _places.clear();
        _vacated.clear();
        _index.clear();
        _changed.OnNext({});
        if (hadEntries)
            _countChanged.OnNext(0);
    }

    // Neither stream emits a value on subscription. For each change, ObserveChanged emits before ObserveCountChanged.
    IStream<Change>& ObserveChanged() { return _changed; }
    IStream<int>& ObserveCountChanged() { return _countChanged; }

    // Entries can still be read and changed, but observers are no longer notified.
    void Dispose() override
    {
        _changed.Dispose();
        _countChanged.Dispose();
    }

private:
    void Insert(TKey key, T value)
    {
        std::size_t place = _places.size();
        if (_vacated.empty())
            _places.push_back(nullptr);
        else
        {
            place = _vacated.back();
            _vacated.pop_back();
        }
        _places[place] = &*_index.emplace(key, Item{value, place}).first;
        _changed.OnNext({&key, nullptr, &value});
        _countChanged.OnNext(Count());
    }

    Index _index;
    std::vector<const typename Index::value_type*> _places; // null where an entry was removed
    std::vector<std::size_t> _vacated;
    Subject<Change> _changed;
    Subject<int> _countChanged;
};

template <typename TKey, typename T>
class ReactiveDictionary<TKey, T>::Iterator
{
    using Place = const typename Index::value_type* const*;

public:
    Iterator(Place place, Place end) : _place(place), _end(end) { SkipVacated(); }

    Entry operator*() const { return {(*_place)->first, (*_place)->second.value}; }
    Iterator& operator++()
    {
        ++_place;
        SkipVacated();
        return *this;
    }
    friend bool operator==(const Iterator& a, const Iterator& b) { return a._place == b._place; }

private:
    void SkipVacated()
    {
        while (_place != _end && !*_place)
            ++_place;
    }

    Place _place;
    Place _end;
};

} // namespace Platform
