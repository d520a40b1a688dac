// What the backend's functions answer. Parts that an answer lacks are empty: then nothing changed there.
#pragma once

#include "framework/navigation/Reward.h"
#include "services/BackendRecords.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{
class JsonReader;
}

namespace ZUB
{

// An item as it is after the grant.
struct GrantedItemInstance : ItemInstance
{
    std::optional<int> usesIncrementedBy; // copies that the grant added
};

struct GrantItemsToUserResult
{
    std::vector<GrantedItemInstance> ItemGrantResults;
};

struct ModifyUserVirtualCurrencyResult
{
    std::string VirtualCurrency; // "SC" or "HC"
    int Balance = 0;             // after the change
    int BalanceChange = 0;
};

struct ConsumeItemResult
{
    std::string ItemInstanceId;
    int RemainingUses = 0;
};

struct ModifyUserTrophiesResult
{
    int Trophies = 0;
    int TrophiesChange = 0;
};

struct SeasonPerformanceResult
{
    int Draw = 0;
    int Lose = 0;
    int Win = 0;
};

struct BattleFinishedResult
{
    int DailyTrainingProgress = 0;
    std::optional<ZUB::GrantItemsToUserResult> GrantItemsToUserResult;
    std::optional<ZUB::ModifyUserTrophiesResult> ModifyUserTrophiesResult;
    std::optional<ZUB::ModifyUserVirtualCurrencyResult> ModifyUserVirtualCurrencyResult;
    std::optional<ZUB::SeasonPerformanceResult> SeasonPerformanceResult;

    std::vector<Reward> ToRewards() const;
};

struct UpgradeCardResult : ModifyUserVirtualCurrencyResult
{
    std::map<std::string, std::string> Data;
    std::string ItemId;
    int XP = 0; // after the upgrade
    int XPChange = 0;
};

struct StartTrainingResult
{
    std::optional<ZUB::ConsumeItemResult> ConsumeItemResult; // the trainers
    std::map<std::string, std::string> Data;
    std::string ItemInstanceId;
};

struct AccelerateTrainingResult
{
    int AdsWatchedInSamePeriod = 0;
    std::map<std::string, std::string> Data;
    std::string ItemInstanceId;
    std::optional<std::string> LastWatchedAdTime;
};

struct ClaimRewardsResult
{
    std::optional<ZUB::GrantItemsToUserResult> GrantItemsToUserResult;
    std::vector<ModifyUserVirtualCurrencyResult> ModifyUserVirtualCurrencyResults;

    // As the screens show them: currencies first.
    std::vector<Reward> ToRewards() const;
};

struct CompleteTrainingResult : ClaimRewardsResult
{
    std::optional<ModifyUserVirtualCurrencyResult> AccelerationModifyUserVirtualCurrencyResult;
    std::optional<ZUB::ConsumeItemResult> ConsumeItemResult; // the training
    std::optional<ZUB::ConsumeItemResult> TrainerConsumeItemResult;
};

struct CompleteDailyTrainingResult : ClaimRewardsResult
{
    std::optional<std::string> DailyTrainingFullRechargeTime;
    int DailyTrainingProgress = 0;
};

struct ClaimDailyGiftResult : ClaimRewardsResult
{
    std::optional<std::string> LastDailyGiftClaimTime;
};

struct PurchaseItemWithRandomRewardsResult : ClaimRewardsResult
{
    std::optional<ModifyUserVirtualCurrencyResult> PriceModifyUserVirtualCurrencyResult;
};

void Read(Platform::JsonReader& json, BattleFinishedResult& result);
void Read(Platform::JsonReader& json, UpgradeCardResult& result);
void Read(Platform::JsonReader& json, StartTrainingResult& result);
void Read(Platform::JsonReader& json, AccelerateTrainingResult& result);
void Read(Platform::JsonReader& json, ClaimRewardsResult& result);
void Read(Platform::JsonReader& json, CompleteTrainingResult& result);
void Read(Platform::JsonReader& json, CompleteDailyTrainingResult& result);
void Read(Platform::JsonReader& json, ClaimDailyGiftResult& result);
void Read(Platform::JsonReader& json, PurchaseItemWithRandomRewardsResult& result);

} // namespace ZUB
