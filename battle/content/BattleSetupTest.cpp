#include "battle/content/BattleSettings.h"
#include "battle/content/BattleTutorialData.h"
#include "battle/content/IBattleSimulationModel.h"
#include "battle/content/OpponentDataDefinition.h"
#include "battle/content/ScriptedBattleData.h"
#include "platform/base/Random.h"

#include <gmock/gmock.h>

#include <set>

namespace ZUB
{
namespace
{

OpponentDataDefinition EightCards()
{
    OpponentDataDefinition data;
    data.basicStateSets = {"First", "Second"};
    data.cards = {"a", "b", "c", "d", "e", "f", "g", "h"};
    return data;
}

TEST(OpponentDataTest, LevelFollowsTrophies)
{
    Platform::Random random(1);
    const auto data = EightCards();
    for (const auto& [trophies, level] :
         {std::pair{-700, 0}, {0, 0}, {499, 0}, {500, 1}, {5999, 11}, {6000, 12}, {99999, 12}})
    {
        const auto [battler, view] = data.CreateBattler(trophies, "Ada", "", random);
        EXPECT_EQ(battler.level, level) << trophies;
        EXPECT_GT(battler.randomSeed, 0U);
        std::set<std::string> cards;
        for (const auto& card : battler.deck)
        {
            cards.insert(card.cardId);
            EXPECT_EQ(card.level, level);
        }
        EXPECT_EQ(cards.size(), 8U) << "all different";
        EXPECT_EQ(view.name, "Ada");
        EXPECT_EQ(view.readyPlayerMeUrl, "") << "an empty address isn't a missing one";
    }
}

TEST(OpponentDataTest, TestOpponentIsAsStrongAsAsked)
{
    Platform::Random random(1);
    const auto [battler, view] = EightCards().CreateTestBattler(3, 6000, "", std::nullopt, random);
    EXPECT_EQ(battler.level, 3);
    EXPECT_EQ(battler.deck.front().level, 3);
    EXPECT_EQ(battler.basicStateSet, "First");
    EXPECT_THAT(view.name, testing::MatchesRegex("Player[0-9][0-9][0-9][0-9][0-9][0-9]"));
    EXPECT_THAT(view.readyPlayerMeUrl, testing::MatchesRegex("DefaultAvatar[0-4]"));
}

ScriptedBattleInputs Script()
{
    using enum GameInputActions;
    ScriptedBattleInputs script;
    script.frameCount = 500;
    script.frameToShowHUD = 50;
    script.inputs = {
        {"begin", 10, Idle, Guard},
        {"strike", 100, Normal, Guard, BattleHUDMask::Card1, "Now!"},
        {"wait", 130, Idle, Normal},
        {"defend", 200, Guard, Idle}};
    return script;
}

TEST(ScriptedBattleInputsTest, HoldsGuardAndNothingElse)
{
    const auto script = Script();
    const auto input = [&](int frame, int player) { return GameInputActions(script.GetInput(frame, player)); };
    EXPECT_EQ(input(0, 1), GameInputActions::Guard) << "before the first entry as after it";
    EXPECT_EQ(input(100, 0), GameInputActions::Normal);
    EXPECT_EQ(input(101, 0), GameInputActions::Idle);
    EXPECT_EQ(input(129, 1), GameInputActions::Guard);
    EXPECT_EQ(input(130, 1), GameInputActions::Normal);
    EXPECT_EQ(input(131, 1), GameInputActions::Idle);
    EXPECT_EQ(input(9999, 0), GameInputActions::Guard);
}

TEST(ScriptedBattleInputsTest, PausesWhereThePlayerMustAct)
{
    auto script = Script();
    EXPECT_EQ(script.GetNextPauseFrame(0), 100);
    EXPECT_EQ(script.GetNextPauseFrame(100), 200);
    EXPECT_EQ(script.GetNextPauseFrame(200), 500);
    EXPECT_EQ(script.GetExpectedInput(100), GameInputActions::Normal);
    EXPECT_EQ(script.GetExpectedInput(130), std::nullopt);
    EXPECT_EQ(script.GetId(100), "strike");
    EXPECT_EQ(script.GetId(101), std::nullopt);
    EXPECT_EQ(
        script.GetScriptedState(100),
        (BattleScriptedState{true, BattleHUDMask::Card1, "Now!", GameInputActions::Normal}));
    EXPECT_FALSE(script.GetScriptedState(49).isHudVisible);

    script.spectatorOnly = true;
    EXPECT_EQ(script.GetNextPauseFrame(0), 500);
    EXPECT_EQ(script.GetId(100), std::nullopt);
    EXPECT_EQ(script.GetExpectedInput(100), std::nullopt);
    EXPECT_TRUE(script.GetScriptedState(0).isHudVisible);
}

class CountingModel : public IBattleSimulationModel
{
public:
    int count = 0;

    int GetStatistics(int battlerIndex, SimulationEventTypes type) const override
    {
        return battlerIndex == 0 && type == SimulationEventTypes::BlockedHit ? count : 0;
    }

    const BattleModel* GetBattleModel() const override { return nullptr; }
    void SetSimulationIdToAssetIdMapper(std::shared_ptr<const ISimulationIdToAssetIdMapper> /*mapper*/) override {}
    void CreateBattleModel(
        const BattleDefinition& /*battleDefinition*/, const IBattleInitialSettings& /*battleInitialSettings*/,
        std::shared_ptr<const IBattleInputs> /*battleInputs*/, const IAssetsDatabaseLoader& /*assetsDatabase*/,
        const IBattleSimulationDatabasesCreator& /*databasesCreator*/) override
    {}
    bool UpdateAndCheckIfBattleStarted(IBattleNetworkAndTimeUpdater& /*updater*/) override { return false; }
    void UpdateSimulation(
        IBattleNetworkAndTimeUpdater& /*networkAndTimeUpdater*/, IBattleInputsUpdater* /*inputsUpdater*/,
        IBattleAIUpdater* /*aiUpdater*/, int /*inputDelayFrames*/) override
    {}
    int GetCurrentTick() const override { return 0; }
    TickType GetCurrentTickType() const override { return TickType::Normal; }
    GameResult GetGameResult() const override { return {}; }
    void ResetStatistics() override {}
};

TEST(BattleTutorialTest, TaskIsDoneAtTheThirdTime)
{
    const BattleTutorialTask task{"", "", SimulationEventTypes::BlockedHit};
    CountingModel model;
    model.count = 2;
    EXPECT_FALSE(task.Check(model));
    model.count = 3;
    EXPECT_TRUE(task.Check(model));
}

TEST(BattleSettingsTest, ReadsWellInLogs)
{
    const BattleSettings settings{
        {{{7, 1, 250, "DefaultSet", {{"AxeKick", 2}, {"Thrust", 3}}}}}, {{{"Ada", "DefaultAvatar1"}}, "Forest"}};
    EXPECT_EQ(
        ToText(settings),
        "BattleDefinition:\nBattlers Count: 1\n0:\nRandomSeed: 7\nLevel: 1\nTrophies: 250\nBasicStateSet: "
        "DefaultSet\nDeck:\nAxeKick lvl 2\nThrust lvl 3\n\n"
        "BattlerViews Count: 1\n0:\nName: Ada\nReadyPlayerMeUrl: DefaultAvatar1\n\n\n"
        "BattleInitialSettings:\nIsTraining: False\nFixedDeckOrder: False\nHealth: 3000\nStamina: 5\n"
        "TimeLimitTicks: 10800\n\n");
}

} // namespace
} // namespace ZUB
