// Results of the backend's functions. An absent field means that its part of the player's data hasn't changed.
#pragma once

#include "framework/screens/Reward.h"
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

// An item of the player after copies of it were granted.
struct GrantedItemInstance : ItemInstance
{
    std::optional<int> usesIncrementedBy; // copies that the grant added
};

struct GrantItemsToUserResult
{
    std::vector<GrantedItemInstance> itemGrantResults;
};

struct ModifyUserVirtualCurrencyResult
{
    std::string virtualCurrency; // "SC" for soft currency or "HC" for hard currency
    int balance = 0;             // after the change
    int balanceChange = 0;
};

struct ConsumeItemResult
{
    std::string itemInstanceId;
    int remainingUses = 0;
};

struct ModifyUserTrophiesResult
{
    int trophies = 0;
    int trophiesChange = 0;
};

struct SeasonPerformanceResult
{
    int draw = 0;
    int lose = 0;
    int win = 0;
};

struct BattleFinishedResult
{
    int dailyTrainingProgress = 0;
    std::optional<ZUB::GrantItemsToUserResult> grantItemsToUserResult;
    std::optional<ZUB::ModifyUserTrophiesResult> modifyUserTrophiesResult;
    std::optional<ZUB::ModifyUserVirtualCurrencyResult> modifyUserVirtualCurrencyResult;
    std::optional<ZUB::SeasonPerformanceResult> seasonPerformanceResult;

    std::vector<Reward> ToRewards() const;
};

struct UpgradeCardResult : ModifyUserVirtualCurrencyResult
{
    std::map<std::string, std::string> data;
    std::string itemId;
    int xp = 0; // after the upgrade
    int xpChange = 0;
};

struct StartTrainingResult
{
    std::optional<ZUB::ConsumeItemResult> consumeItemResult; // the trainers that were used up
    std::map<std::string, std::string> data;
    std::string itemInstanceId;
};

struct AccelerateTrainingResult
{
    int adsWatchedInSamePeriod = 0;
    std::map<std::string, std::string> data;
    std::string itemInstanceId;
    std::optional<std::string> lastWatchedAdTime;
};

struct ClaimRewardsResult
{
    std::optional<ZUB::GrantItemsToUserResult> grantItemsToUserResult;
    std::vector<ModifyUserVirtualCurrencyResult> modifyUserVirtualCurrencyResults;

    // All rewards, in the order in which screens show them: currencies first.
    std::vector<Reward> ToRewards() const;
};

struct CompleteTrainingResult : ClaimRewardsResult
{
    std::optional<ModifyUserVirtualCurrencyResult> accelerationModifyUserVirtualCurrencyResult;
    std::optional<ZUB::ConsumeItemResult> consumeItemResult; // the training that was used up
    std::optional<ZUB::ConsumeItemResult> trainerConsumeItemResult;
};

struct CompleteDailyTrainingResult : ClaimRewardsResult
{
    std::optional<std::string> dailyTrainingFullRechargeTime;
    int dailyTrainingProgress = 0;
};

struct ClaimDailyGiftResult : ClaimRewardsResult
{
    std::optional<std::string> lastDailyGiftClaimTime;
};

struct PurchaseItemWithRandomRewardsResult : ClaimRewardsResult
{
    std::optional<ModifyUserVirtualCurrencyResult> priceModifyUserVirtualCurrencyResult;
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
