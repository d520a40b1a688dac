#include "metagame/BackendResults.h"

#include "metagame/MatchmakingResult.h"
#include "platform/base/JsonReader.h"
#include "platform/base/LogCapture.h"

#include <gtest/gtest.h>

using namespace ZUB;

TEST(BackendResultsTest, RewardsAreCurrenciesThenItems)
{
    const auto result = Platform::ReadJson<ClaimDailyGiftResult>(
        R"({
            "ModifyUserVirtualCurrencyResults": [
                {"VirtualCurrency": "SC", "Balance": 150, "BalanceChange": 50, "PlayFabId": "me"},
                {"VirtualCurrency": "HC", "Balance": 25, "BalanceChange": 5}],
            "GrantItemsToUserResult": {"ItemGrantResults": [
                {"ItemId": "AxeKick", "UsesIncrementedBy": null, "CustomData": null, "Expiration": null},
                {"ItemId": "Flurry", "UsesIncrementedBy": 4}]},
            "LastDailyGiftClaimTime": null
        })",
        "test");
    EXPECT_EQ(result.ToRewards(), (std::vector<Reward>{{"Coins", 50}, {"Drops", 5}, {"AxeKick", 1}, {"Flurry", 4}}));
    EXPECT_EQ(ClaimRewardsResult().ToRewards().size(), 0);

    const auto battle = Platform::ReadJson<BattleFinishedResult>(
        R"({"ModifyUserVirtualCurrencyResult": {"VirtualCurrency": "SC", "BalanceChange": 20},
            "GrantItemsToUserResult": {"ItemGrantResults": [{"ItemId": "TrainerBeka"}]}})",
        "test");
    EXPECT_EQ(battle.ToRewards(), (std::vector<Reward>{{"Coins", 20}, {"TrainerBeka", 1}}));
    EXPECT_EQ(BattleFinishedResult().ToRewards().size(), 0);
}

TEST(MatchmakingResultTest, SaysWhatCameOfIt)
{
    Platform::Log::Capture log;
    MatchmakingResult result;
    result.ip = "10.0.0.1";
    result.port = 9000;
    PrintDebugLog(result);
    result.resultMessage = "no \"server\"";
    for (const auto failure :
         {MatchmakerPollingResult::TicketRetrievalError, MatchmakerPollingResult::TicketCancellationError})
    {
        result.result = failure;
        PrintDebugLog(result);
    }
    EXPECT_EQ(
        log.Texts(Platform::Log::Level::Info),
        (std::vector<std::string>{
            "Matchmaking result: 10.0.0.1, 9000", "Matchmaking failed with error TicketRetrievalError: no \"server\"",
            "Matchmaking was cancelled"}));
    EXPECT_EQ(result.ToJson(), R"({"IP":"10.0.0.1","Port":9000,"Result":2,"ResultMessage":"no \"server\""})");
}
