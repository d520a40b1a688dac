#include "app/TestApp.h"
#include "battle/content/BattleSettings.h"
#include "battle/content/IBattleSimulationModel.h"
#include "battle/runtime/BattleInputMessages.h"
#include "battle/runtime/ScoreModel.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/IZUBApi.h"
#include "platform/scene/Scenes.h"
#include "platform/stage/SkinRenderer.h"
#include "platform/stage/Stage.h"
#include "services/local/Database.h"
#include "services/local/Schema.h"
#include "simulation/GameInputActions.h"
#include "views/entities/MetagameBattler.h"
#include "views/main/common/BattlerCamera.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct FightTest : testing::Test
{
    FightTest()
    {
        app.Open();
        app.Press("Reject"); // declines the tutorial
        app.TakeLog("");
    }

    // Steps frames until this screen is on top. Returns false after a timeout of `seconds`.
    bool Await(const std::string& screen, double seconds)
    {
        for (double passed = 0; passed < seconds && !app.Screens().ends_with(screen); passed += 0.1)
            app.Pass(0.1);
        return app.Screens().ends_with(screen);
    }

    template <typename T>
    static T* Find()
    {
        for (const auto& object : Platform::Scenes::Current().Active().Objects())
            if (T* found = object->FindBelow<T>())
                return found;
        return nullptr;
    }

    TestApp app;
    int bareFrames = 0; // frames in which the menu shows no fighter
    Platform::DisposableHandle watch = app.frames.On(Platform::FrameEvent::Draw, [this] {
        if (const auto* const menu = Find<BattlerCameraPresenter>())
            bareFrames += !menu->output->IsEnabled() || !Find<Platform::SkinRenderer>();
    });
};

TEST_F(FightTest, LeadsFromHomeIntoTheArenaToTheScoreAndBack)
{
    // A victory first, so that there are trophies to lose.
    app.Find<IZUBAppApi>()->BattleFinished(BattleResult::ResultTypes::Victory, 0, 0).Forget();
    app.Pass(1);
    app.TakeLog("");
    // As if the player had played on another device meanwhile.
    Database accounts(app.folder.File("game") + "/players.db", k_backendSchema);
    accounts.Run("UPDATE cards SET level = 3 WHERE itemId = ?", std::string("Flurry"));
    accounts.Run("UPDATE players SET xp = ?", 1000);
    app.Press("Fight");
    ASSERT_TRUE(Await("BattleScreen", 20));
    const auto battler = app.Find<BattleSettings>()->battleDefinition.battlers[0];
    EXPECT_EQ(battler.deck[4].level, 3);
    EXPECT_GT(battler.level, 2);
    EXPECT_EQ(
        app.TakeLog("Show screen: "),
        "RandomMatchmakerScreen FallbackMatchScreen BattleController BattleLoadingController BattleScreen");
    ASSERT_TRUE(Await("BattleResultScreen", 200)) << "nobody defends the player";
    app.Pass(1);
    EXPECT_EQ(app.Find<IObservableScoreModel>()->TrophiesDelta()->GetSilently(), -32);
    EXPECT_TRUE(Find<MetagameBattlerPresenter>()) << "the beaten fighter, out of breath";
    app.Publish(RematchMessage());
    EXPECT_EQ(app.Screens(), "HomeScreen BattleController BattleLoadingController");
    ASSERT_TRUE(Await("BattleResultScreen", 220));
    app.Publish(AcceptMessage());
    EXPECT_EQ(app.Screens(), "HomeScreen");
    EXPECT_EQ(app.TakeLog("Event received_battle_rewards ").substr(0, 18), R"({"type":"offline",)");
    EXPECT_TRUE(Find<BattlerCameraPresenter>());
    EXPECT_EQ(bareFrames, 0);
}

TEST_F(FightTest, ATestBattleIsLeftWithoutAScore)
{
    app.Publish(RunTestBattleMessage());
    ASSERT_TRUE(Await("BattleScreen", 20));
    app.Pass(4);
    const auto bus = app.game->Root().Resolve<IMessageBusPublisher>();
    bus->Publish(BattleCardInputMessage{0});
    app.Pass(0.1);
    bus->Publish(BattleCardInputMessage{1}); // waits until the first card's move is over
    app.Pass(2);
    EXPECT_EQ(app.Find<IBattleSimulationModel>()->GetStatistics(0, SimulationEventTypes::SpecialExecuted), 2);
    app.Publish(QuitMessage());
    EXPECT_EQ(app.Screens(), "HomeScreen SettingsScreen");
    EXPECT_EQ(app.TakeLog("Event finish_battle"), "");
}

} // namespace
} // namespace ZUB
