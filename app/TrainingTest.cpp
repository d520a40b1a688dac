#include "app/TestApp.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/TrainingMessages.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/SelectTrainerModel.h"
#include "framework/screens/TrainingCompleteModel.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/IZUBApi.h"
#include "player/settings/AudioConfig.h"
#include "services/BackendClient.h"
#include "services/FaultyBackend.h"
#include "services/local/Database.h"
#include "services/local/Schema.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct TrainingTest : PlayedAppTest
{
    TrainingTest()
    {
        app.Open();
        Press("Reject", 3);
        Press("Training instance");
        EXPECT_EQ(app.Screens(), "HomeScreen TrainingInfoScreen");
    }
    using State = IObservableTrainingCompleteModel::State;
    State RevealState() const { return app.Find<IObservableTrainingCompleteModel>()->CurrentState()->GetSilently(); }
};

TEST_F(TrainingTest, DropsCompleteItAtOnce)
{
    Press("SelectTrainer");
    Press("Trainer TrainerBeka");
    app.Find<IPlayerData>()->UpdateHardCurrency(0);
    app.TakeLog("");
    Press("AccelerateTraining");
    EXPECT_EQ(app.TakeLog("Toast "), "messages.training-acceleration-not-enough-currency");
    app.Find<IPlayerData>()->UpdateHardCurrency(20);
    Press("AccelerateTraining");
    EXPECT_EQ(app.Screens(), "HomeScreen TrainingCompleteScreen");
    EXPECT_EQ(app.Find<IPlayerData>()->GetHardCurrency(), 14);
    EXPECT_EQ(app.Find<IPlayerInventory>()->GetTrainerAmount("TrainerBeka"), 1);
}

TEST_F(TrainingTest, OneTapShowsAllRewardsAndTheNextOneCloses)
{
    app.Pass(1);
    app.Press("AccelerateTraining");
    ASSERT_EQ(RevealState(), State::Animating);
    app.Press("BackgroundClickedMessage");
    EXPECT_EQ(RevealState(), State::Done);
    app.Press("BackgroundClickedMessage");
    EXPECT_EQ(app.Screens(), "HomeScreen");
}

TEST_F(TrainingTest, AnAdSavesHalfAnHourToWhomItIsShownWhole)
{
    const auto audio = app.game->Root().Resolve<IObservableAudioConfig>();
    const auto ends = [this] {
        const auto inventory = app.Find<IPlayerInventory>();
        return *inventory->GetTrainingData(inventory->GetTrainings().front())->completionTime;
    };
    Press("StartSelectedTraining");
    Press("Reject"); // declines reminders
    const auto end = ends();

    Press("WatchAd");
    EXPECT_EQ(audio->FinalEffectsVolume()->GetSilently(), 0);
    app.TakeLog("");
    Press("Close", 5);
    EXPECT_EQ(app.TakeLog("Toast "), "messages.ad-closed");
    EXPECT_EQ(ends(), end);
    EXPECT_GT(audio->FinalEffectsVolume()->GetSilently(), 0);

    Press("WatchAd");
    app.Pass(15);
    EXPECT_EQ(ends(), end - std::chrono::minutes(30)) << "training.ad promises it";
    EXPECT_GT(audio->FinalEffectsVolume()->GetSilently(), 0);

    app.Find<IPlayerData>()->UpdateAdsCooldown("2026-01-01T10:00:00Z", 3);
    app.Pass(1);
    EXPECT_ANY_THROW(app.Press("WatchAd")) << "a fourth of the day gives nothing";
    app.TakeLog("");
    app.Publish(WatchAdMessage{});
    app.Pass(1);
    EXPECT_EQ(app.TakeLog("Toast "), "messages.ads-not-available-or-failed") << "and isn't shown";
}

TEST_F(TrainingTest, OnlyOneCanBeStartedAtATime)
{
    Press("StartSelectedTraining");
    Press("Reject"); // declines reminders
    app.Find<IZUBAppApi>()->BattleFinished(BattleResult::ResultTypes::Victory, 0, 0).Forget();
    app.Pass(1);
    const auto trainings = app.Find<IPlayerInventory>()->GetTrainings();
    ASSERT_EQ(trainings.size(), 2);
    const auto running = app.Find<IPlayerInventory>()->GetTrainingData(trainings[0])->completionTime ? 0 : 1;
    app.Publish(OpenTrainingInfoMessage{trainings[1 - running]});
    EXPECT_ANY_THROW(Press("StartSelectedTraining"));

    app.Publish(BackMessage());
    app.Publish(OpenTrainingInfoMessage{trainings[running]});
    Press("AccelerateTraining");
    Press("BackgroundClickedMessage");
    Press("BackgroundClickedMessage");
    app.Publish(OpenTrainingInfoMessage{trainings[1 - running]});
    Press("StartSelectedTraining");
    EXPECT_TRUE(app.Find<IPlayerInventory>()->GetTrainingData(trainings[1 - running])->completionTime);
}

TEST_F(TrainingTest, EachStartOffersRemindersUntilTheyAreAccepted)
{
    for (const char* answer : {"Reject", "Accept"})
    {
        Press("StartSelectedTraining");
        EXPECT_EQ(app.Find<DialogViewData>()->id, "RequestNotificationsPermissionDialog");
        Press(answer);
        Press("AccelerateTraining");
        Press("BackgroundClickedMessage");
        Press("BackgroundClickedMessage");
        app.Find<IZUBAppApi>()->BattleFinished(BattleResult::ResultTypes::Victory, 0, 0).Forget(); // gives a training
        Press("Training instance");
    }
    Press("StartSelectedTraining");
    EXPECT_EQ(app.Screens(), "HomeScreen");
}

// As when the backend's clock is behind the device's, or the player has collected the rewards on another device.
TEST_F(TrainingTest, WhatIsNotReadyYetStaysClosedAndIsExplained)
{
    const auto toast = [this](auto message) {
        app.TakeLog("");
        app.Publish(message);
        EXPECT_EQ(app.Screens(), "HomeScreen TrainingCompleteScreen") << "it doesn't only flash";
        EXPECT_EQ(RevealState(), State::WaitingForResponse);
        app.Pass(1);
        EXPECT_EQ(app.Screens(), "HomeScreen");
        return app.TakeLog("Toast ");
    };
    Press("StartSelectedTraining");
    Press("Reject"); // declines reminders
    EXPECT_EQ(
        toast(CompleteSelectedTrainingMessage{.isInstant = false, .accelerationHC = 0}), "messages.training-not-ready");
    EXPECT_EQ(app.Find<IPlayerInventory>()->GetTrainings().size(), 1) << "it goes on";

    Database database(app.folder.File("game") + "/players.db", k_backendSchema);
    const auto now = std::chrono::floor<std::chrono::seconds>(app.frames.UtcNow()).time_since_epoch().count();
    database.Run("UPDATE players SET battleTrackFull = ?", now + 2 * 24 * 60 * 60);
    app.Find<IPlayerData>()->UpdateDailyTrainingProgress(1000);
    EXPECT_EQ(toast(CompleteDailyTrainingMessage{}), "messages.battle-reward-not-available");
}

TEST_F(TrainingTest, RewardsAreAwaitedOverABadConnection)
{
    struct Connection
    {
        Connection(IBackend& game, Platform::FrameLoop& frames) : backend(game, frames), client(backend, frames) {}

        FaultyBackend backend;
        BackendClient client;
    };
    std::weak_ptr<Connection> connection;
    app.registrations = [&](Platform::ScopeBuilder& builder) {
        builder.RegisterFactory([&](Platform::Scope& scope) {
            const auto made = std::make_shared<Connection>(*scope.Resolve<IBackend>(), app.frames);
            connection = made;
            return std::shared_ptr<BackendClient>(made, &made->client);
        });
    };
    app.Open();
    Press("Training instance", 3);
    connection.lock()->backend.Refuse(BackendError(BackendErrorCode::NoConnection, ""));
    connection.lock()->backend.Delay(2);
    app.Press("AccelerateTraining");
    EXPECT_EQ(app.Screens(), "HomeScreen TrainingCompleteScreen") << "something happens at once";
    app.Publish(BackgroundClickedMessage{});
    app.Publish(BackgroundClickedMessage{});
    EXPECT_EQ(RevealState(), State::WaitingForResponse) << "taps neither open nor close it";
    app.Pass(10);
    EXPECT_EQ(RevealState(), State::Done);
}

TEST_F(TrainingTest, AFinishedOneOpensAtOnce)
{
    Press("StartSelectedTraining");
    Press("Reject"); // declines reminders
    Press("BackMessage");
    EXPECT_EQ(app.Screens(), "HomeScreen");
    app.frames.SetUtcNow(app.frames.UtcNow() + std::chrono::hours(1));
    app.TakeLog("");
    Press("Training instance");
    EXPECT_EQ(app.Screens(), "HomeScreen TrainingCompleteScreen");
    EXPECT_EQ(app.TakeLog("Show screen: "), "TrainingCompleteScreen");
}

TEST_F(TrainingTest, OneRunsAtATime)
{
    Press("StartSelectedTraining");
    Press("Reject"); // declines reminders
    app.TakeLog("");
    Press("StartSelectedTrainingMessage");
    EXPECT_EQ(app.TakeLog("Toast "), "messages.training-already-running");
}

TEST_F(TrainingTest, TheChosenTrainersHelp)
{
    Press("SelectTrainer");
    Press("Trainer TrainerBeka");
    Press("IncreaseTrainerCount");
    Press("IncreaseTrainerCount"); // has no effect, because there are only two trainers
    Press("StartSelectedTraining");
    const auto inventory = app.Find<IPlayerInventory>();
    const auto training = inventory->GetTrainingData(inventory->GetTrainings().front());
    EXPECT_TRUE(training->completionTime);
    EXPECT_EQ(training->trainerId, "TrainerBeka");
    EXPECT_EQ(inventory->GetTrainerAmount("TrainerBeka"), 0);
    Press("Reject"); // declines reminders
    Press("BackMessage");
    app.Publish(OpenTrainingInfoMessage{training->itemInstanceId});
    EXPECT_FALSE(app.Find<ISelectTrainerModel>()->GetSelectedTrainerItemId()) << "none is left for the next one";
}

TEST_F(TrainingTest, ItCanBeOpenedAsSoonAsItsTimeIsOver)
{
    Press("StartSelectedTraining");
    Press("Reject"); // declines reminders
    EXPECT_FALSE(FindButton("CompleteTraining"));
    app.frames.SetUtcNow(app.frames.UtcNow() + std::chrono::hours(1));
    Press("CompleteTraining");
    EXPECT_EQ(app.Screens(), "HomeScreen TrainingCompleteScreen");
    EXPECT_EQ(app.Find<IPlayerData>()->GetHardCurrency(), 20);
}

} // namespace
} // namespace ZUB
