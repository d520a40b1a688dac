#include "metagame/BackendResults.h"

#include "metagame/BackendJson.h"

namespace ZUB
{

void Read(Platform::JsonReader& json, GrantedItemInstance& item)
{
    ReadField(json, "ItemClass", item.itemClass);
    ReadField(json, "ItemId", item.itemId);
    ReadField(json, "ItemInstanceId", item.itemInstanceId);
    ReadField(json, "RemainingUses", item.remainingUses);
    ReadField(json, "CustomData", item.customData);
    ReadField(json, "UsesIncrementedBy", item.usesIncrementedBy);
}

void Read(Platform::JsonReader& json, GrantItemsToUserResult& result)
{
    ReadField(json, "ItemGrantResults", result.itemGrantResults);
}

void Read(Platform::JsonReader& json, ModifyUserVirtualCurrencyResult& result)
{
    ReadField(json, "VirtualCurrency", result.virtualCurrency);
    ReadField(json, "Balance", result.balance);
    ReadField(json, "BalanceChange", result.balanceChange);
}

void Read(Platform::JsonReader& json, ConsumeItemResult& result)
{
    ReadField(json, "ItemInstanceId", result.itemInstanceId);
    ReadField(json, "RemainingUses", result.remainingUses);
}

void Read(Platform::JsonReader& json, ModifyUserTrophiesResult& result)
{
    ReadField(json, "Trophies", result.trophies);
    ReadField(json, "TrophiesChange", result.trophiesChange);
}

void Read(Platform::JsonReader& json, SeasonPerformanceResult& result)
{
    ReadField(json, "Draw", result.draw);
    ReadField(json, "Lose", result.lose);
    ReadField(json, "Win", result.win);
}

void Read(Platform::JsonReader& json, BattleFinishedResult& result)
{
    ReadField(json, "DailyTrainingProgress", result.dailyTrainingProgress);
    ReadField(json, "GrantItemsToUserResult", result.grantItemsToUserResult);
    ReadField(json, "ModifyUserTrophiesResult", result.modifyUserTrophiesResult);
    ReadField(json, "ModifyUserVirtualCurrencyResult", result.modifyUserVirtualCurrencyResult);
    ReadField(json, "SeasonPerformanceResult", result.seasonPerformanceResult);
}

void Read(Platform::JsonReader& json, UpgradeCardResult& result)
{
    Read(json, static_cast<ModifyUserVirtualCurrencyResult&>(result));
    ReadField(json, "Data", result.data);
    ReadField(json, "ItemId", result.itemId);
    ReadField(json, "XP", result.xp);
    ReadField(json, "XPChange", result.xpChange);
}

void Read(Platform::JsonReader& json, StartTrainingResult& result)
{
    ReadField(json, "ConsumeItemResult", result.consumeItemResult);
    ReadField(json, "Data", result.data);
    ReadField(json, "ItemInstanceId", result.itemInstanceId);
}

void Read(Platform::JsonReader& json, AccelerateTrainingResult& result)
{
    ReadField(json, "AdsWatchedInSamePeriod", result.adsWatchedInSamePeriod);
    ReadField(json, "Data", result.data);
    ReadField(json, "ItemInstanceId", result.itemInstanceId);
    ReadField(json, "LastWatchedAdTime", result.lastWatchedAdTime);
}

void Read(Platform::JsonReader& json, ClaimRewardsResult& result)
{
    ReadField(json, "GrantItemsToUserResult", result.grantItemsToUserResult);
    ReadField(json, "ModifyUserVirtualCurrencyResults", result.modifyUserVirtualCurrencyResults);
}

void Read(Platform::JsonReader& json, CompleteTrainingResult& result)
{
    Read(json, static_cast<ClaimRewardsResult&>(result));
    ReadField(json, "AccelerationModifyUserVirtualCurrencyResult", result.accelerationModifyUserVirtualCurrencyResult);
    ReadField(json, "ConsumeItemResult", result.consumeItemResult);
    ReadField(json, "TrainerConsumeItemResult", result.trainerConsumeItemResult);
}

void Read(Platform::JsonReader& json, CompleteDailyTrainingResult& result)
{
    Read(json, static_cast<ClaimRewardsResult&>(result));
    ReadField(json, "DailyTrainingFullRechargeTime", result.dailyTrainingFullRechargeTime);
    ReadField(json, "DailyTrainingProgress", result.dailyTrainingProgress);
}

void Read(Platform::JsonReader& json, ClaimDailyGiftResult& result)
{
    Read(json, static_cast<ClaimRewardsResult&>(result));
    ReadField(json, "LastDailyGiftClaimTime", result.lastDailyGiftClaimTime);
}

void Read(Platform::JsonReader& json, PurchaseItemWithRandomRewardsResult& result)
{
    Read(json, static_cast<ClaimRewardsResult&>(result));
    ReadField(json, "PriceModifyUserVirtualCurrencyResult", result.priceModifyUserVirtualCurrencyResult);
}

std::vector<Reward> BattleFinishedResult::ToRewards() const
{
    ClaimRewardsResult claimed{grantItemsToUserResult, {}};
    if (modifyUserVirtualCurrencyResult)
        claimed.modifyUserVirtualCurrencyResults.push_back(*modifyUserVirtualCurrencyResult);
    return claimed.ToRewards();
}

std::vector<Reward> ClaimRewardsResult::ToRewards() const
{
    std::vector<Reward> rewards;
    for (const auto& change : modifyUserVirtualCurrencyResults)
        rewards.push_back({change.virtualCurrency == "SC" ? "Coins" : "Drops", change.balanceChange});
    if (grantItemsToUserResult)
        for (const auto& item : grantItemsToUserResult->itemGrantResults)
            rewards.push_back({item.itemId, item.usesIncrementedBy.value_or(1)});
    return rewards;
}

} // namespace ZUB
