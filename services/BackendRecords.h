#pragma once

#include <chrono>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

// What the backend knows about the game and its players. Ids, currency codes and keys are plain strings.
namespace ZUB
{

// Balances by currency code: {"SC", 100}, {"HC", 20}.
using CurrencyBalances = std::map<std::string, std::int32_t>;

// An item that a player owns, or a stack of equal ones.
struct ItemInstance
{
    std::string itemClass; // "Card", "Training", "Trainer"…
    std::string itemId;
    std::string itemInstanceId;
    std::optional<std::int32_t> remainingUses;
    std::optional<std::map<std::string, std::string>> customData;
};

struct BundleContents
{
    std::vector<std::pair<std::string, std::int32_t>> virtualCurrencies; // code, amount
    std::vector<std::string> itemIds;                                    // one entry for each copy
};

// An item as the catalogue defines it.
struct CatalogItem
{
    std::string itemClass;
    std::string itemId;
    std::string displayName;
    std::optional<std::string> customData; // JSON
    std::optional<BundleContents> bundle;
};

struct StoreItem
{
    std::string itemId;
    std::map<std::string, std::uint32_t> prices; // by currency code; none when it costs real money
    std::optional<std::string> customData;       // JSON
};

// What players see of each other.
struct PlayerProfile
{
    std::optional<std::string> displayName;
    std::optional<std::string> avatarUrl;
    std::map<std::string, std::int32_t> statistics; // "Trophies", "XP"…

    std::int32_t Statistic(const std::string& name) const
    {
        const auto statistic = statistics.find(name);
        return statistic == statistics.end() ? 0 : statistic->second;
    }
};

// Which parts of a player's record a request asks for.
struct PlayerInfoParts
{
    bool titleData = false;
    bool playerProfile = false;
    bool virtualCurrency = false;
    bool inventory = false;
    bool readOnlyData = false;
    bool accountInfo = false;
};

struct AccountInfo
{
    std::chrono::sys_seconds created;
};

// The parts that were asked for; the rest is absent.
struct PlayerInfo
{
    std::optional<std::map<std::string, std::string>> titleData;
    std::optional<PlayerProfile> playerProfile;
    std::optional<CurrencyBalances> virtualCurrency;
    std::optional<std::vector<ItemInstance>> inventory;
    std::optional<std::map<std::string, std::string>> readOnlyData; // only the backend writes it
    std::optional<AccountInfo> accountInfo;
};

struct Friend
{
    std::string playerId;
    std::string displayName;
    std::optional<PlayerProfile> profile;
};

struct LeaderboardEntry
{
    std::int32_t position = 0; // the first is 0
    std::string playerId;
    std::string displayName;
    std::optional<PlayerProfile> profile;
};

// An analytics event.
struct BackendEvent
{
    std::string eventNamespace;
    std::string name;
    std::string payload; // a JSON object
};

} // namespace ZUB
