#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace ZUB
{

class Database;

// A row of the table "players". Times are in seconds since 1970, UTC.
struct PlayerRecord
{
    std::int64_t id = 0;
    std::string playerId; // the public id, which friends can type
    std::int64_t created = 0;
    bool isDebug = false;
    std::string displayName;
    std::optional<std::string> avatarUrl;

    std::int32_t coins = 0;
    std::int32_t drops = 0;
    std::int32_t offers = 0; // a currency that pays for special offers
    std::int32_t xp = 0;
    std::int32_t trophies = 0;
    std::int32_t wins = 0;
    std::int32_t draws = 0;
    std::int32_t losses = 0;

    std::int32_t battleTokens = 0;
    std::optional<std::int64_t> battleTrackFull;
    std::optional<std::int64_t> lastGift;
    std::optional<std::int64_t> lastAd;
    std::int32_t adsWatched = 0; // number of ads on the day of lastAd
    std::optional<std::int64_t> campaignClaimed;

    std::optional<std::string> tutorialStep;
    std::optional<std::string> viewData;    // as the client sent it
    std::optional<std::string> loadoutData; // as the client sent it
    std::int64_t chatToken = 0;             // number of the player's latest chat token; 0 if there was none

    // The balance in the currency with this code. Null for an unknown code.
    std::int32_t* Balance(std::string_view currency);

    bool operator==(const PlayerRecord&) const = default;
};

// Adds a player's row. The database assigns PlayerRecord::id.
PlayerRecord CreatePlayer(Database& database, std::string playerId, std::int64_t now);
std::optional<std::int64_t> FindByPlayerId(Database& database, const std::string& playerId);
PlayerRecord LoadPlayer(Database& database, std::int64_t id);
void SavePlayer(Database& database, const PlayerRecord& player);

} // namespace ZUB
