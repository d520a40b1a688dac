// Tests that changes reach the backend despite a bad connection.
#include "metagame/ExecuteWithRetries.h"
#include "metagame/PlayFabErrorException.h"
#include "metagame/TestGame.h"

#include <gtest/gtest.h>

using namespace ZUB;
using Platform::Log::Level;

namespace
{

constexpr int k_noConnection = 2;
constexpr int k_unknownFault = 1001;

class RequestQueueTest : public testing::Test
{
protected:
    // Every status that was set, as it was logged.
    std::string Statuses() const
    {
        std::string statuses;
        for (const auto& text : game.log.Texts(Level::Info))
            if (constexpr std::string_view k_start = "Setting status to "; text.starts_with(k_start))
                statuses += text.substr(k_start.size()) + " ";
        return statuses;
    }

    static int ErrorCode(const Platform::AnyTask& task)
    {
        try
        {
            std::rethrow_exception(task.Exception());
        }
        catch (const PlayFabErrorException& error)
        {
            return error.Error().code;
        }
    }

    TestGame game;
};

} // namespace

TEST_F(RequestQueueTest, AFailedAttemptIsRepeatedAfterAWhile)
{
    game.connection.Refuse({k_noConnection, "offline"}, 2);
    const auto gift = game.api->ClaimDailyGift();
    game.Pass(0.9);
    EXPECT_EQ(game.spy.Calls("ClaimDailyGift").size(), 1);
    game.Pass(0.2);
    EXPECT_EQ(game.spy.Calls("ClaimDailyGift").size(), 2);
    game.Pass(1.8);
    EXPECT_EQ(game.spy.Calls("ClaimDailyGift").size(), 2);
    game.Pass(0.3);

    EXPECT_EQ(gift.Result().ToRewards(), (std::vector<Reward>{{"Drops", 5}, {"Coins", 50}}));
    EXPECT_EQ(game.player->GetSoftCurrency(), 150);
    EXPECT_EQ(Statuses(), "Busy Retrying Retrying Idle ");

    const auto calls = game.spy.Calls("ClaimDailyGift");
    ASSERT_EQ(calls.size(), 3);
    EXPECT_EQ(calls[0], calls[1]) << "with the same key";
    EXPECT_EQ(calls[0], calls[2]);
    EXPECT_EQ(calls[0]["IdempotencyKey"].get<std::string>().size(), 36);
}

TEST_F(RequestQueueTest, ALongOutageIsSatOut)
{
    game.connection.Refuse({k_noConnection, "offline"}, 1000);
    std::vector<int> attempts; // the time of each attempt, in seconds
    const auto name = game.api->ChangeName("Aiko");
    EXPECT_TRUE(name.IsCompleted()) << "nobody waits for it";
    for (int second = 0; second < 130; ++second)
    {
        const auto before = game.spy.All<UpdateDisplayNameRequest>().size();
        game.Pass(1);
        if (game.spy.All<UpdateDisplayNameRequest>().size() > before)
            attempts.push_back(second);
    }
    EXPECT_EQ(attempts, (std::vector<int>{1, 3, 7, 15, 31, 61, 91, 121}));
    EXPECT_EQ(game.Status(), ApiStatus::Retrying);
}

TEST_F(RequestQueueTest, WhatAnAnswerToldTwiceHappenedOnce)
{
    const auto finish = [&] { game.Await(game.api->BattleFinished(BattleResult::ResultTypes::Victory, 0, 0)); };
    finish();
    EXPECT_EQ(game.player->GetSoftCurrency(), 120);
    game.connection.LoseAnswers(1);
    finish();
    EXPECT_EQ(game.spy.Calls("BattleFinished").size(), 3);
    EXPECT_EQ(game.player->GetSoftCurrency(), 140);
    EXPECT_EQ(game.player->GetTrophies(), 64);
}

TEST_F(RequestQueueTest, OtherFailuresAreFinal)
{
    game.connection.Refuse({k_unknownFault, "unknown"});
    const auto first = game.api->ClaimDailyGift();
    const auto waiting = game.api->CompleteDailyTraining();
    game.Pass(60);
    EXPECT_EQ(ErrorCode(first), k_unknownFault);
    EXPECT_EQ(game.spy.requests.size(), 1) << "neither repeated nor followed by others";
    EXPECT_EQ(waiting.Exception(), first.Exception());
    EXPECT_EQ(game.api->ChangeName("Aiko").Exception(), first.Exception());
    EXPECT_EQ(game.Status(), ApiStatus::Error);
    EXPECT_EQ(game.api->LastError()->GetSilently(), first.Exception());
    EXPECT_EQ(game.log.Texts(Level::Error).size(), 1);
}

TEST_F(RequestQueueTest, AFailureThatNobodyAwaitsReachesWhoComesNext)
{
    game.connection.Refuse({k_unknownFault, "unknown"});
    const auto name = game.api->ChangeName("Aiko");
    const auto gift = game.api->ClaimDailyGift();
    game.Pass(1);
    EXPECT_TRUE(name.IsCompleted());
    EXPECT_EQ(ErrorCode(gift), k_unknownFault);
    EXPECT_EQ(game.spy.Calls("ClaimDailyGift").size(), 0);
}

TEST_F(RequestQueueTest, ChangesArriveOneAfterTheOther)
{
    game.connection.Delay(0.5);
    game.api->ChangeName("Aiko").Forget();
    game.api->ChangeName("Bela").Forget();
    game.api->ChangeName("Cleo").Forget();
    EXPECT_EQ(game.spy.requests.size(), 1) << "the first leaves at once";
    game.Pass(0.7);
    EXPECT_EQ(game.spy.requests.size(), 2);
    game.Pass(2);
    EXPECT_EQ(game.spy.All<UpdateDisplayNameRequest>().back().displayName, "Cleo");
    EXPECT_EQ(Statuses(), "Busy Busy Busy Idle ");
}

TEST_F(RequestQueueTest, TheEndOfTheScopeCancelsWhatIsUnderWayAndWhatWaits)
{
    game.connection.Refuse({k_noConnection, "offline"});
    const auto retrying = game.api->ClaimDailyGift();
    const auto waiting = game.api->CompleteDailyTraining();
    game.Pass(0.5);
    game.Close();
    EXPECT_TRUE(retrying.IsCancelled());
    EXPECT_TRUE(waiting.IsCancelled());
    game.Pass(2);
    EXPECT_EQ(game.spy.requests.size(), 1);
}

TEST_F(RequestQueueTest, AnswersAfterTheEndOfTheScopeFindNobody)
{
    const auto player = game.scope->Resolve<IPlayerData>();
    const auto gift = game.api->ClaimDailyGift();
    const auto load = game.api->GetFullPlayerInfo();
    game.Close();
    game.Pass(1);
    EXPECT_TRUE(gift.IsCancelled());
    EXPECT_TRUE(load.IsCancelled());
    EXPECT_EQ(player->GetSoftCurrency(), 100);

    game.Open();
    game.Await(game.api->GetFullPlayerInfo());
    EXPECT_EQ(game.player->GetSoftCurrency(), 150) << "the backend had done it";
}

TEST_F(RequestQueueTest, WhoHearsAnAnswerMayEndTheScope)
{
    const auto closeAfter = [](TestGame& game, Platform::Task<ClaimDailyGiftResult> gift) -> Platform::Task<> {
        co_await gift;
        game.Close();
    };
    const auto closing = closeAfter(game, game.api->ClaimDailyGift());
    const auto waiting = game.api->CompleteDailyTraining();
    game.Pass(1);
    EXPECT_TRUE(closing.IsCompleted());
    EXPECT_TRUE(waiting.IsCancelled());
    EXPECT_EQ(game.spy.requests.size(), 1);
}

TEST(ExecuteWithRetriesTest, GivesUpWhereItMay)
{
    Platform::FrameLoop frames;
    std::vector<int> attempts;
    const Command<void> command = [](Platform::CancellationToken) {
        return Platform::Task<>::FromException(
            std::make_exception_ptr(PlayFabErrorException({BackendErrorCode::ServiceUnavailable, "closed"})));
    };
    const auto task =
        ExecuteWithRetries<void>(frames, command, [&](int attempt) { attempts.push_back(attempt); }, {}, 3);
    for (int second = 0; second < 10; ++second)
        frames.Step(0.3);
    frames.Step(0.3);
    EXPECT_EQ(attempts, (std::vector<int>{0, 1, 2}));
    ASSERT_TRUE(task.IsFailed());
    try
    {
        std::rethrow_exception(task.Exception());
    }
    catch (const std::runtime_error& error)
    {
        EXPECT_STREQ(error.what(), "Max retries reached.");
        EXPECT_THROW(std::rethrow_if_nested(error), PlayFabErrorException);
    }
}
