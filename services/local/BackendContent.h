#pragma once

#include "services/BackendRecords.h"
#include "services/local/ShopPrices.h"

#include <string_view>

// The game's economy: rewards, prices and limits. Read from content/backend.
namespace ZUB
{

// A number of random cards of one rarity.
struct RandomCards
{
    std::string rarity;
    std::int32_t amount = 0;
};

struct TrainingType
{
    std::int32_t seconds = 0;
    std::vector<RandomCards> cards;
};

// The cost and reward of a card's next level.
struct CardLevelStep
{
    std::int32_t copies = 0;
    std::int32_t coins = 0;
    std::int32_t xp = 0;
};

struct NewPlayerGifts
{
    std::string name;
    CurrencyBalances currencies;
    std::vector<std::string> cards;
    std::string moveSet;
    std::vector<std::string> trainings;
    std::map<std::string, std::int32_t> trainers;
};

struct BattleRewards
{
    std::int32_t trophies = 0; // gained by a victory, lost by a defeat
    std::int32_t winnersCoins = 0;
    std::int32_t coinsForTraining = 0;         // for winners whose training slots are all full, instead of a training
    std::vector<std::string> winnersTrainers;  // item ids, given in rotation
    std::vector<std::string> winnersTrainings; // item ids, given in rotation
    std::int32_t mostTokens = 0;               // per battle
};

struct AdRules
{
    std::int32_t secondsSaved = 0;
    std::int32_t perDay = 0;
};

struct BattleTrackRules
{
    std::int32_t tokens = 0; // needed to fill the track
    CurrencyBalances currencies;
};

struct Economy
{
    NewPlayerGifts newPlayer;
    BattleRewards battle;
    std::int32_t trainingSlots = 0;
    AdRules ad;
    BattleTrackRules battleReward;
    CurrencyBalances dailyGift;
    CurrencyBalances campaign;
};

// A made-up player who fills the leaderboard and never plays.
struct Rival
{
    std::string id;
    std::string name;
    std::string avatar;
    std::int32_t trophies = 0;
    std::int32_t xp = 0;
};

struct BackendContent
{
    // Sent to the client.
    std::map<std::string, std::string> titleData;
    std::vector<CatalogItem> catalog;
    std::map<std::string, std::vector<StoreItem>> stores;

    // Used only by the backend itself.
    std::map<std::string, std::vector<std::string>> cardsByRarity;
    std::map<std::string, std::vector<CardLevelStep>> cardLevels; // by rarity
    std::map<std::string, TrainingType> trainings;
    std::map<std::string, std::vector<RandomCards>> cardPacks;
    std::int32_t accelerationSecondsPerDrop = 0;
    Economy economy;
    ShopPrices prices;
    std::vector<Rival> rivals;

    const CatalogItem* FindItem(std::string_view itemId) const;
    const CardLevelStep* FindLevelStep(const std::string& cardId, std::int32_t level) const;
};

// Throws a Platform::JsonError that names the file and the field.
BackendContent LoadBackendContent(const std::string& folder);

} // namespace ZUB
