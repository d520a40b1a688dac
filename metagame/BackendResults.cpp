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
    ReadField(json, "ItemGrantResults", result.ItemGrantResults);
}

void Read(Platform::JsonReader& json, ModifyUserVirtualCurrencyResult& result)
{
    ReadField(json, "VirtualCurrency", result.VirtualCurrency);
    ReadField(json, "Balance", result.Balance);
    ReadField(json, "BalanceChange", result.BalanceChange);
}

void Read(Platform::JsonReader& json, ConsumeItemResult& result)
{
    ReadField(json, "ItemInstanceId", result.ItemInstanceId);
    ReadField(json, "RemainingUses", result.RemainingUses);
}

void Read(Platform::JsonReader& json, ModifyUserTrophiesResult& result)
{
    ReadField(json, "Trophies", result.Trophies);
    ReadField(json, "TrophiesChange", result.TrophiesChange);
}

void Read(Platform::JsonReader& json, SeasonPerformanceResult& result)
{
    ReadField(json, "Draw", result.Draw);
    ReadField(json, "Lose", result.Lose);
    ReadField(json, "Win", result.Win);
}

void Read(Platform::JsonReader& json, BattleFinishedResult& result)
{
    ReadField(json, "DailyTrainingProgress", result.DailyTrainingProgress);
    ReadField(json, "GrantItemsToUserResult", result.GrantItemsToUserResult);
    ReadField(json, "ModifyUserTrophiesResult", result.ModifyUserTrophiesResult);
    ReadField(json, "ModifyUserVirtualCurrencyResult", result.ModifyUserVirtualCurrencyResult);
    ReadField(json, "SeasonPerformanceResult", result.SeasonPerformanceResult);
}

void Read(Platform::JsonReader& json, UpgradeCardResult& result)
{
    Read(json, static_cast<ModifyUserVirtualCurrencyResult&>(result));
    ReadField(json, "Data", result.Data);
    ReadField(json, "ItemId", result.ItemId);
    ReadField(json, "XP", result.XP);
    ReadField(json, "XPChange", result.XPChange);
}

void Read(Platform::JsonReader& json, StartTrainingResult& result)
{
    ReadField(json, "ConsumeItemResult", result.ConsumeItemResult);
    ReadField(json, "Data", result.Data);
    ReadField(json, "ItemInstanceId", result.ItemInstanceId);
}

void Read(Platform::JsonReader& json, AccelerateTrainingResult& result)
{
    ReadField(json, "AdsWatchedInSamePeriod", result.AdsWatchedInSamePeriod);
    ReadField(json, "Data", result.Data);
    ReadField(json, "ItemInstanceId", result.ItemInstanceId);
    ReadField(json, "LastWatchedAdTime", result.LastWatchedAdTime);
}

void Read(Platform::JsonReader& json, ClaimRewardsResult& result)
{
    ReadField(json, "GrantItemsToUserResult", result.GrantItemsToUserResult);
    ReadField(json, "ModifyUserVirtualCurrencyResults", result.ModifyUserVirtualCurrencyResults);
}

void Read(Platform::JsonReader& json, CompleteTrainingResult& result)
{
    Read(json, static_cast<ClaimRewardsResult&>(result));
    ReadField(json, "AccelerationModifyUserVirtualCurrencyResult", result.AccelerationModifyUserVirtualCurrencyResult);
    ReadField(json, "ConsumeItemResult", result.ConsumeItemResult);
    ReadField(json, "TrainerConsumeItemResult", result.TrainerConsumeItemResult);
}

void Read(Platform::JsonReader& json, CompleteDailyTrainingResult& result)
{
    Read(json, static_cast<ClaimRewardsResult&>(result));
    ReadField(json, "DailyTrainingFullRechargeTime", result.DailyTrainingFullRechargeTime);
    ReadField(json, "DailyTrainingProgress", result.DailyTrainingProgress);
}

void Read(Platform::JsonReader& json, ClaimDailyGiftResult& result)
{
    Read(json, static_cast<ClaimRewardsResult&>(result));
    ReadField(json, "LastDailyGiftClaimTime", result.LastDailyGiftClaimTime);
}

void Read(Platform::JsonReader& json, PurchaseItemWithRandomRewardsResult& result)
{
    Read(json, static_cast<ClaimRewardsResult&>(result));
    ReadField(json, "PriceModifyUserVirtualCurrencyResult", result.PriceModifyUserVirtualCurrencyResult);
}

std::vector<Reward> BattleFinishedResult::ToRewards() const
{
    ClaimRewardsResult claimed{GrantItemsToUserResult, {}};
    if (ModifyUserVirtualCurrencyResult)
        claimed.ModifyUserVirtualCurrencyResults.push_back(*ModifyUserVirtualCurrencyResult);
    return claimed.ToRewards();
}

std::vector<Reward> ClaimRewardsResult::ToRewards() const
{
    std::vector<Reward> rewards;
    for (const auto& change : ModifyUserVirtualCurrencyResults)
        rewards.push_back({change.VirtualCurrency == "SC" ? "Coins" : "Drops", change.BalanceChange});
    if (GrantItemsToUserResult)
        for (const auto& item : GrantItemsToUserResult->ItemGrantResults)
            rewards.push_back({item.itemId, item.usesIncrementedBy.value_or(1)});
    return rewards;
}

} // namespace ZUB
