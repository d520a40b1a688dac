#include "app/demo/ZUBBasicOfflineApi.h"

#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "platform/base/File.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/ConstantValue.h"
#include "services/BackendRecords.h"
#include "services/local/Texts.h"
#include "services/PlayerName.h"

#include <nlohmann/json.hpp>

#include <span>
#include <stdexcept>

namespace ZUB
{
namespace
{

using Propagator::ConstantValue::Create;

constexpr const char* k_defaultBasicStateSet = "DefaultSet";

struct CardGroup
{
    const char* rarity;
    int level; // that the player has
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

// Players level up here as they do everywhere.
std::map<std::string, std::string> DefaultTitleData()
{
    const auto title = nlohmann::json::parse(Platform::ReadFile("content/backend/title.json"));
    std::map<std::string, std::string> data;
    for (const char* key : {"AccelerationSecondsPerHC", "MatchmakingWaitTime", "ProgressionData"})
        data[key] = title.at(key).dump();
    return data;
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
