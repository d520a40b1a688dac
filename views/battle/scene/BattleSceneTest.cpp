#include "views/battle/scene/BattleScene.h"

#include "battle/content/Arenas.h"
#include "battle/content/BattleContent.h"
#include "battle/content/ScriptedBattleData.h"
#include "platform/assets/AssetFolder.h"
#include "platform/base/Preferences.h"
#include "platform/drawing/FrostedGlass.h"
#include "platform/localization/Localization.h"
#include "platform/ui/Button.h"
#include "platform/ui/TestInput.h"
#include "services/AvatarAddresses.h"
#include "views/battle/scene/Loading.h"
#include "views/battle/scene/Score.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace ZUB
{
namespace
{

struct LoadingTest : Platform::TestInput
{
    std::unique_ptr<Platform::IPreferences> preferences = Platform::OpenPreferences("");
    Platform::Localization localization{*preferences};
};

TEST(Loading, FollowsTheCountdown)
{
    struct Case
    {
        int frame;
        int percent;
    };
    for (const auto& [frame, percent] :
         std::initializer_list<Case>{{-1800, 0}, {-1200, 0}, {-750, 32}, {-300, 90}, {-150, 95}, {0, 100}, {20, 100}})
        EXPECT_EQ(std::lround(LoadingProgress(frame) * 100), percent) << frame;
}

// A server may hold the clock back for longer than the loading screen's halves take to slide out.
TEST_F(LoadingTest, OutlastsItsPoster)
{
    LoadingPresenter& loading = BuildLoading(canvas.AddChild("Loading"));
    for (int i = 0; i < 60; ++i)
    {
        loading.SetAdjustedFrame(i % 2 == 0 ? -1 : -2);
        frames.Step(1.0 / 60);
    }
    EXPECT_FALSE(loading.upperHalf);
}

TEST(Loading, TellsTwinsApart)
{
    const auto poster = [](const std::string& first, const std::string& second, int player, bool isOpponent) {
        BattleViewDefinition battle;
        battle.battlerViews = {{"Ada", first}, {"Bo", second}};
        return PosterOf(battle, player, isOpponent);
    };
    const Platform::AssetFolder posters("content/posters", {".png"});
    for (int i = 0; i < 5; ++i)
    {
        const std::string avatar = AvatarModelAddress("DefaultAvatar" + std::to_string(i));
        EXPECT_EQ(poster(avatar, avatar, 1, false), avatar);
        EXPECT_TRUE(posters.Find(poster(avatar, avatar, 1, true))) << avatar;
        EXPECT_EQ(poster(avatar, "Other", 1, true), avatar);
    }
    EXPECT_EQ(poster("Made", "Made", 0, true), "Made"); // a player's own avatar has no picture in second colours
}

// If an arena had no scene, players would wait for the battle forever.
TEST(BattleScenes, ShowEveryArenaThatContentNames)
{
    const auto content = OpenBattleContent();
    const auto arenas = LoadBattleContent<Arenas>(*content, "Arenas");
    const auto duel = LoadBattleContent<ScriptedBattleData>(*content, "FirstDuel");
    for (const std::string& arena :
         {arenas->fight, arenas->practice, duel->battleSettings.battleViewDefinition.battleArena})
        for (const std::string& scene : {arena, arena + "Low"})
            EXPECT_NE(
                std::ranges::find(k_battleScenes, scene, &Platform::SceneTemplate::name), std::end(k_battleScenes))
                << scene;
}

using ScoreTest = Platform::TestInput;

TEST_F(ScoreTest, TheLastTapsOfTheFightPressNoButton)
{
    const ScorePresenter& score = BuildScore(canvas.AddChild("Score", Platform::Fill()));
    score.ownFighter.glass->Object().SetActive(false); // needs a renderer
    int presses = 0;
    for (Platform::Button* button : canvas.FindAllBelow<Platform::Button>())
        button->onClick.Add([&] { ++presses; });
    frames.Step(0.1);
    Tap({300, 150});
    EXPECT_EQ(presses, 0);
    frames.Step(0.5);
    frames.Step(0.3);
    frames.Step(0.1);
    Tap({300, 150});
    EXPECT_EQ(presses, 1);
}

TEST(Score, LaysRewardsOutInCentredRowsOfFour)
{
    EXPECT_EQ(RewardSlotPosition(0, 3).x, -250);
    EXPECT_EQ(RewardSlotPosition(0, 5).x, -375);
    EXPECT_EQ(RewardSlotPosition(4, 5).x, -375);
    EXPECT_EQ(RewardSlotPosition(4, 5).y, -450);
    EXPECT_EQ(SignedNumber(7) + SignedNumber(0) + SignedNumber(-12), "+70-12");
}

} // namespace
} // namespace ZUB
