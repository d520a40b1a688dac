#include "app/demo/ZUBBasicOfflineApi.h"

#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/ConstantValue.h"
#include "services/BackendRecords.h"
#include "services/local/Texts.h"
#include "services/PlayerName.h"

#include <stdexcept>

namespace ZUB
{
namespace
{

using Propagator::ConstantValue::Create;

constexpr const char* k_defaultBasicStateSet = "DefaultSet";

constexpr const char* k_defaultProgressionData = R"({
    "PlayerProgression": {
        "LevelOffset": 1,
        "LevelUpRequirements": [
            {"XP": 20}, {"XP": 50}, {"XP": 100}, {"XP": 200}, {"XP": 400}, {"XP": 1000},
            {"XP": 2000}, {"XP": 5000}, {"XP": 10000}, {"XP": 20000}, {"XP": 50000}, {"XP": 100000}
        ]
    },
    "CardProgression": {
        "Common": {
            "LevelOffset": 1,
            "LevelUpInfos": [
                {"Amount": 2, "Cost": 5, "XP": 4}, {"Amount": 4, "Cost": 20, "XP": 5},
                {"Amount": 10, "Cost": 50, "XP": 6}, {"Amount": 20, "Cost": 150, "XP": 10},
                {"Amount": 50, "Cost": 400, "XP": 25}, {"Amount": 100, "Cost": 1000, "XP": 50},
                {"Amount": 200, "Cost": 2000, "XP": 100}, {"Amount": 400, "Cost": 4000, "XP": 200},
                {"Amount": 800, "Cost": 8000, "XP": 400}, {"Amount": 1000, "Cost": 20000, "XP": 600},
                {"Amount": 2000, "Cost": 50000, "XP": 800}, {"Amount": 5000, "Cost": 100000, "XP": 1600}
            ]
        },
        "Rare": {
            "LevelOffset": 3,
            "LevelUpInfos": [
                {"Amount": 2, "Cost": 50, "XP": 6}, {"Amount": 4, "Cost": 150, "XP": 10},
                {"Amount": 10, "Cost": 400, "XP": 25}, {"Amount": 20, "Cost": 1000, "XP": 50},
                {"Amount": 50, "Cost": 2000, "XP": 100}, {"Amount": 100, "Cost": 4000, "XP": 200},
                {"Amount": 200, "Cost": 8000, "XP": 400}, {"Amount": 400, "Cost": 20000, "XP": 600},
                {"Amount": 800, "Cost": 50000, "XP": 800}, {"Amount": 1000, "Cost": 100000, "XP": 1600}
            ]
        },
        "Epic": {
            "LevelOffset": 6,
            "LevelUpInfos": [
                {"Amount": 2, "Cost": 400, "XP": 25}, {"Amount": 4, "Cost": 2000, "XP": 100},
                {"Amount": 10, "Cost": 4000, "XP": 200}, {"Amount": 20, "Cost": 8000, "XP": 400},
                {"Amount": 50, "Cost": 20000, "XP": 600}, {"Amount": 100, "Cost": 50000, "XP": 800},
                {"Amount": 200, "Cost": 100000, "XP": 1600}
            ]
        }
    }
})";

struct CardGroup
{
    const char* rarity;
    int level; // the player's level of these cards
    std::vector<const char*> ids;
};

const std::vector<CardGroup>& AllCards()
{
    static const std::vector<CardGroup> groups = {
        {"Common", 5, {"AxeKick", "Flurry", "BackstepShot", "Thrust"}},
        {"Rare", 3, {"EnergyBall", "LungePunch", "SpreadShot"}},
        {"Epic",
         0,
         {"ChargeShot", "DynamicEntry", "GroundPound", "PowerSmash", "SpinKick", "VolleyShot", "UppercutSlash",
          "ShieldBash"}},
    };
    return groups;
}

std::vector<CatalogItem> Catalog()
{
    std::vector<CatalogItem> items;
    const auto add = [&](const char* itemClass, const char* id, const std::string& rarity) {
        items.push_back({.itemClass = itemClass, .itemId = id, .customData = R"({"Rarity":")" + rarity + "\"}"});
    };
    for (const char* id :
         {k_defaultBasicStateSet, "KickAndArrowSet", "MixedStarterSet", "MixedSwordSet", "SwordAndPunchSet"})
        add("BasicStateSet", id, "Common");
    for (const auto& group : AllCards())
        for (const char* id : group.ids)
            add("Card", id, group.rarity);
    return items;
}

std::vector<ItemInstance> Inventory()
{
    std::vector<ItemInstance> items;
    for (const auto& group : AllCards())
        for (const char* id : group.ids)
            items.push_back(
                {.itemClass = "Card",
                 .itemId = id,
                 .remainingUses = 1,
                 .customData = {{{"Level", std::to_string(group.level)}, {"Spent", "0"}}}});
    return items;
}

// The demo's own copy of the game's settings, so that balancing the game doesn't affect the demo.
std::map<std::string, std::string> DefaultTitleData()
{
    return {
        {"AccelerationSecondsPerHC", "600"},
        {"MatchmakingWaitTime", "3600"},
        {"ProgressionData", k_defaultProgressionData}};
}

} // namespace

ZUBBasicOfflineApi::ZUBBasicOfflineApi(
    ITitleData& titleData, ITitleCatalog& titleCatalog, IPlayerData& player, IPlayerInventory& inventory,
    Platform::FrameLoop& frames)
    : _titleData(titleData), _titleCatalog(titleCatalog), _player(player), _inventory(inventory), _frames(frames),
      _status(Create(ApiStatus::Idle)), _statusChangeTime(Create(frames.UtcNow())),
      _lastError(Create(std::exception_ptr()))
{}

Platform::Task<> ZUBBasicOfflineApi::GetFullPlayerInfo()
{
    _titleData.LoadTitleData(DefaultTitleData());
    _titleCatalog.LoadCatalog(Catalog());
    _player.LoadIsDebug(true);
    _player.LoadDisplayName("Player");
    _player.LoadVirtualCurrencies(0, 0);
    _player.UpdateXP(770);
    _player.UpdateTrophies(0);
    _player.LoadBattlerViewData("DefaultAvatar" + std::to_string(_random.Range(0, 5)));
    _player.LoadBattlerLoadout(
        k_defaultBasicStateSet,
        {"AxeKick", "DynamicEntry", "EnergyBall", "SpinKick", "Flurry", "GroundPound", "LungePunch", "PowerSmash"});
    _player.UpdateSeasonPerformance(0, 0, 0);
    const auto now = std::chrono::floor<std::chrono::seconds>(_frames.UtcNow().time_since_epoch());
    _player.UpdateLastDailyGiftClaimTime(DateText(now.count()));
    _inventory.LoadInventory(Inventory());
    return {};
}

Platform::Task<> ZUBBasicOfflineApi::ChangeName(std::string newName)
{
    if (IsPlayerName(newName))
        _player.LoadDisplayName(std::move(newName));
    return {};
}

Platform::Task<> ZUBBasicOfflineApi::SetBattlerViewData(std::optional<std::string> newReadyPlayerMeUrl)
{
    _player.LoadBattlerViewData(std::move(newReadyPlayerMeUrl));
    return {};
}

Platform::Task<> ZUBBasicOfflineApi::SetBasicStateSet(std::string basicStateSet)
{
    const auto deck = _player.GetDeck();
    _player.LoadBattlerLoadout(std::move(basicStateSet), {deck.begin(), deck.end()});
    return {};
}

Platform::Task<> ZUBBasicOfflineApi::SetDeck(std::vector<std::string> deckCards)
{
    _player.LoadBattlerLoadout(_player.GetBasicStateSet(), std::move(deckCards));
    return {};
}

Platform::Task<BattleFinishedResult> ZUBBasicOfflineApi::BattleFinished(BattleResult::ResultTypes resultType, int, int)
{
    constexpr int k_trophies = 1200;
    constexpr int k_change = 32;
    BattleFinishedResult result;
    switch (resultType)
    {
    case BattleResult::ResultTypes::Victory: {
        result.modifyUserTrophiesResult = {k_trophies + k_change, k_change};
        result.modifyUserVirtualCurrencyResult = {.virtualCurrency = "SC", .balance = 5, .balanceChange = 5};
        auto& items = result.grantItemsToUserResult.emplace().itemGrantResults;
        for (const auto& [itemClass, id] : {std::pair("Trainer", "TrainerBeka"), {"Training", "TrainingShort"}})
        {
            auto& item = items.emplace_back();
            item.itemClass = itemClass;
            item.itemId = id;
            item.usesIncrementedBy = 1;
        }
        break;
    }
    case BattleResult::ResultTypes::Defeat:
        result.modifyUserTrophiesResult = {k_trophies - k_change, -k_change};
        break;
    case BattleResult::ResultTypes::Draw:
        result.modifyUserTrophiesResult = {k_trophies, 0};
        break;
    default:
        throw std::out_of_range("resultType");
    }
    return Platform::Task<BattleFinishedResult>::FromResult(std::move(result));
}

} // namespace ZUB
