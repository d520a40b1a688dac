#pragma once

#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace ZUB
{

// Definitions by item id, iterated in the catalogue's order: for (const auto& [itemId, card] : cards). Pointers and
// references stay valid for the catalogue's lifetime, even after it is reloaded.
template <typename T>
class CatalogDictionary
{
public:
    // Null when there is no such item.
    const T* Find(std::string_view itemId) const
    {
        const auto found = _places.find(itemId);
        return found == _places.end() ? nullptr : &_entries[found->second].second;
    }
    // Throws when there is no such item.
    const T& operator[](std::string_view itemId) const
    {
        if (const T* definition = Find(itemId))
            return *definition;
        throw std::out_of_range("The catalogue has no such item: " + std::string(itemId));
    }

    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }
    bool IsEmpty() const { return _entries.empty(); }

    // Returns false if the item already has a definition, which is kept.
    bool Add(std::string itemId, T definition)
    {
        if (!_places.emplace(itemId, _entries.size()).second)
            return false;
        _entries.emplace_back(std::move(itemId), std::move(definition));
        return true;
    }

private:
    std::vector<std::pair<std::string, T>> _entries;
    std::map<std::string, std::size_t, std::less<>> _places;
};

} // namespace ZUB
