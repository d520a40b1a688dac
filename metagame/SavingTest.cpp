// Tests that a player's changes are saved, and never in another player's account.
#include "metagame/TestGame.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

using namespace ZUB;

namespace
{

class SavingTest : public testing::Test
{
protected:
    // The player's name, as another client or a later start would load it.
    std::string SavedName(const std::string& device)
    {
        BackendClient other(game.backend, game.frames);
        game.Await(other.Call(LoginWithCustomIDRequest{device}));
        return *game.Await(other.Call(GetPlayerInfoRequest{{.playerProfile = true}}))->playerProfile->displayName;
    }

    void SignIn(const std::string& device) { game.Await(game.client.Call(LoginWithCustomIDRequest{device})); }

    TestGame game;
};

} // namespace

TEST_F(SavingTest, ChangesReachTheAccountInWhichTheyWereMade)
{
    game.connection.Refuse({BackendErrorCode::NoConnection, "offline"});
    game.api->ChangeName("Anna").Forget();
    game.api->SetDeck({"Flurry"}).Forget();
    const auto battle = game.api->BattleFinished(BattleResult::ResultTypes::Victory, 0, 0);
    const auto load = game.api->GetFullPlayerInfo();

    SignIn("another device");
    game.Await(game.api->GetFullPlayerInfo());
    game.Pass(10);
    EXPECT_EQ(SavedName("device"), "Anna");
    EXPECT_EQ(SavedName("another device"), "Player");
    EXPECT_TRUE(load.IsCancelled());

    EXPECT_TRUE(battle.IsCompleted());
    EXPECT_EQ(game.player->GetTrophies(), 0) << "the other player hasn't fought";
    EXPECT_EQ(game.player->GetSoftCurrency(), 100);
    EXPECT_EQ(game.player->GetDeck()->size(), 8);
}

TEST_F(SavingTest, ARefusalInOneAccountDoesntEndTheOthersSaving)
{
    game.connection.Refuse({BackendErrorCode::NoConnection, "offline"});
    game.api->ChangeName("Anna").Forget();
    SignIn("another device");
    game.connection.Refuse({BackendErrorCode::Failed, "broken"});
    game.Pass(10);
    game.api->ChangeName("Bela").Forget();
    game.Await(game.api->WaitUntilSaved({}));
    EXPECT_EQ(SavedName("another device"), "Bela");
}

TEST_F(SavingTest, WhatAnotherCopyOfTheGameDidFirstIsDroppedAlone)
{
    BackendClient other(game.backend, game.frames);
    game.Await(other.Call(LoginWithCustomIDRequest{"device"}));
    game.Await(other.Call(ExecuteFunctionRequest{"ClaimDailyGift", R"({"IdempotencyKey": "other"})"}));
    const auto training = game.inventory->GetTrainings().at(0);
    game.Await(other.Call(ExecuteFunctionRequest{
        "StartTraining", R"({"IdempotencyKey": "training", "ItemInstanceId": ")" + training + "\"}"}));

    const auto gift = game.api->ClaimDailyGift();
    game.api->StartTraining(training, "TrainerBeka", 1).Forget();
    game.api->ChangeName("Anna").Forget();
    game.Await(game.api->WaitUntilSaved({}));
    EXPECT_TRUE(gift.IsFailed());
    EXPECT_EQ(SavedName("device"), "Anna") << "what waited behind it is saved";
    EXPECT_EQ(game.Status(), ApiStatus::Idle);

    EXPECT_EQ(game.player->GetSoftCurrency(), 150) << "the player is loaded again";
    EXPECT_EQ(game.player->GetDisplayName(), "Anna");
    EXPECT_TRUE(game.inventory->GetTrainingData(training)->completionTime);
    EXPECT_FALSE(game.inventory->GetTrainingData(training)->trainerId);
    EXPECT_EQ(game.inventory->GetTrainerAmount("TrainerBeka"), 2);

    game.player->UpdateSoftCurrency(0);
    const auto again = game.api->ClaimDailyGift();
    game.Await(game.api->WaitUntilSaved({}));
    EXPECT_EQ(game.player->GetSoftCurrency(), 150) << "and each time";
}

TEST_F(SavingTest, LoadingAgainTakesNothingBackThatStillWaits)
{
    game.connection.Refuse({BackendErrorCode::Refused, "no"});
    game.api->ClaimDailyGift().Forget();
    game.connection.Delay(0.2);
    game.Pass(0.1); // the load is under way
    game.api->ChangeName("Anna").Forget();
    for (int i = 0; i < 100; ++i)
    {
        game.Pass(0.02);
        EXPECT_EQ(game.player->GetDisplayName(), "Anna");
    }
    EXPECT_EQ(game.Status(), ApiStatus::Idle);
}

TEST_F(SavingTest, AFailedReloadChangesNothing)
{
    const auto reload = [&] {
        game.api->ReloadPlayer();
        game.Pass(1);
        EXPECT_EQ(game.Status(), ApiStatus::Idle);
        EXPECT_EQ(game.player->GetDisplayName(), "Shown");
    };
    game.player->LoadDisplayName("Shown");
    game.connection.Refuse({BackendErrorCode::Failed, "broken"});
    reload();
    game.spy.changePlayer = [](auto& player) { player.reset(); };
    reload();
    game.spy.changePlayer = nullptr;
    game.connection.Refuse({BackendErrorCode::NoConnection, "offline"});
    reload();
    game.Await(game.api->BattleFinished(BattleResult::ResultTypes::Victory, 0, 0));
    game.Pass(5);
    EXPECT_EQ(game.player->GetDisplayName(), "Player") << "retried after a while";
}

TEST_F(SavingTest, TheGameCanWaitBeforeItEnds)
{
    game.connection.Delay(0.5);
    for (const char* name : {"Anna", "Bela", "Cleo"})
        game.api->ChangeName(name).Forget();
    game.Await(game.api->WaitUntilSaved({}));
    game.Close();
    game.connection.Delay(0);
    EXPECT_EQ(SavedName("device"), "Cleo");

    game.Open();
    EXPECT_TRUE(game.api->WaitUntilSaved({}).IsCompleted()) << "nothing waits";
    game.connection.Refuse({BackendErrorCode::NoConnection, "offline"}, 1000);
    game.api->ChangeName("Dora").Forget();
    const Platform::CancellationSource patience;
    const auto wait = game.api->WaitUntilSaved(patience.Token());
    game.Pass(60);
    EXPECT_FALSE(wait.HasEnded());
    patience.Cancel();
    game.Pass(0.1);
    EXPECT_TRUE(wait.IsCancelled());
}
