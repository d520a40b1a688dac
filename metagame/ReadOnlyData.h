#pragma once

#include "metagame/BackendJson.h"
#include "metagame/BackendTexts.h"
#include "metagame/PlayerLoadout.h"
#include "platform/base/Log.h"

#include <functional>
#include <map>

namespace ZUB
{

// The part of a player's data that only the backend may write.
class ReadOnlyData
{
public:
    // The texts must outlive this object.
    explicit ReadOnlyData(const std::map<std::string, std::string>& texts) : _texts(texts) {}

    std::optional<std::string> Text(const char* key) const
    {
        const auto found = _texts.find(key);
        return found == _texts.end() ? std::nullopt : std::optional(found->second);
    }
    bool HasText(const char* key) const { return !Text(key).value_or("").empty(); }
    int Number(const char* key) const { return OptionalNumber(key).value_or(0); }
    std::optional<int> OptionalNumber(const char* key) const { return TryReadNumber(Text(key).value_or("")); }

    // nullopt when the text is absent, empty or malformed. Malformed data must not lock the player out; it will be
    // overwritten.
    template <typename Record>
    std::optional<Record> Json(const char* key) const
    {
        if (!HasText(key))
            return std::nullopt;
        try
        {
            return Platform::ReadJson<Record>(*Text(key), key);
        }
        catch (const Platform::JsonError& error)
        {
            Platform::Log::Warning(std::string("Passed over what is stored of the player: ") + error.what());
            return std::nullopt;
        }
    }

    std::optional<std::string> ReadyPlayerMeUrl() const;
    // The deck has eight slots, which only hold cards that the player owns. Before a loadout has been stored, the deck
    // has no slots.
    PlayerLoadout Loadout(const std::function<bool(const std::string&)>& hasCard) const;

private:
    const std::map<std::string, std::string>& _texts;
};

} // namespace ZUB
