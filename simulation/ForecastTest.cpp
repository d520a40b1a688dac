#include "simulation/TestBattle.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using enum GameInputActions;

class ForecastTest : public testing::Test
{
protected:
    ForecastTest() { battle.StartFight(5); }

    std::vector<AIAction> ActionsOf(int id) const
    {
        std::vector<AIAction> actions;
        for (const PredictionRequest& request : battle.model.TempState().predictionRequests)
            if (request.battlerId == id)
                actions.push_back(request.aiAction);
        return actions;
    }
    PredictionResult ResultOf(int id, AIAction action) const
    {
        const TempState& temp = battle.model.TempState();
        for (std::size_t i = 0; i < temp.predictionRequests.size(); ++i)
            if (temp.predictionRequests[i].battlerId == id && temp.predictionRequests[i].aiAction == action)
                return temp.predictionResults[i];
        ADD_FAILURE() << "No forecast of " << static_cast<int>(action);
        return {};
    }

    TestBattle battle;
};

TEST_F(ForecastTest, JudgesWhatEachBattlerCouldStart)
{
    battle.Edit([](BattleState& state) {
        state.coreState.battlers[0].stamina.value = 1800;
        state.coreState.battlers[1].stamina.value = 0;
        // With the stances below, only the card in slot 2 can start a super.
        for (int slot = 0; slot < 4; ++slot)
            state.inputState.battlers[0].cards[slot] = static_cast<std::uint8_t>(slot * 3);
    });
    battle.databases->cardDatabase.entries[0].finalStanceId = 9;
    battle.databases->cardDatabase.entries[3].finalStanceId = 9;
    battle.databases->cardDatabase.entries[6].finalStanceId = 1;
    battle.databases->cardDatabase.entries[1].initialStanceId = 1;
    battle.model.Tick(true);
    using enum AIAction;
    EXPECT_THAT(
        ActionsOf(0),
        testing::ElementsAre(
            AIAction::Idle, AIAction::Guard, AIAction::DodgeLeft, AIAction::DodgeRight, AIAction::Backdash,
            AIAction::HomingDash, AIAction::Normal, Special0, Special1, Special2, Special3, Super2));
    EXPECT_EQ(ActionsOf(1).size(), 7u);

    battle.Put(0, TestContent::HitFront);
    battle.model.Tick(true);
    EXPECT_TRUE(ActionsOf(0).empty());
}

TEST_F(ForecastTest, WhoCanActButNotStandStillGoesOn)
{
    battle.databases->stateDatabase.entries[TestContent::Guard].keyframes[0].cancellableInto = {ActionType::Special};
    battle.Put(0, TestContent::Guard);
    battle.EditBattler(0, [](BattlerCoreState& battler) { battler.stamina.value = 1800; });
    battle.model.Tick(true);
    ASSERT_FALSE(ActionsOf(0).empty());
    EXPECT_EQ(battle.model.TempState().predictionRequests[0].action.stateId, -1);
}

TEST_F(ForecastTest, StopsOnceBothAreFreeButGivesProjectilesTheirTime)
{
    battle.model.Tick(true);
    const PredictionResult idle = ResultOf(0, AIAction::Idle);
    EXPECT_EQ(idle.ticks, 1);
    EXPECT_EQ(idle.selfCanActTicksAtEnd, 1);
    EXPECT_EQ(idle.targetIsIdleTicks, 1);
    EXPECT_EQ(idle.selfStaminaTicksSpent, -1); // negative, because stamina recovers

    const PredictionResult backdash = ResultOf(0, AIAction::Backdash);
    EXPECT_EQ(backdash.ticks, 25);
    EXPECT_EQ(backdash.selfCanActTicks, 1);
    EXPECT_EQ(backdash.targetCanActTicks, 25);

    battle.Edit([](BattleState& state) {
        state.coreState.projectiles.emplace_back().position.value = {0, 50}; // too far away to hit
    });
    battle.model.Tick(true);
    EXPECT_EQ(ResultOf(0, AIAction::Idle).ticks, 30);
}

TEST_F(ForecastTest, SeesDamageKnockOutsAndSupers)
{
    battle.StartFight(1.5f);
    battle.EditBattler(0, [](BattlerCoreState& battler) { battler.stamina.value = 1800; });
    battle.Run(1);
    battle.model.Tick(true);
    EXPECT_EQ(ResultOf(0, AIAction::Normal).targetHealthLost, 50);
    EXPECT_EQ(ResultOf(1, AIAction::Normal).selfHealthLost, 0);

    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.health.value = 10; });
    battle.model.Tick(true);
    const PredictionResult knockOut = ResultOf(0, AIAction::Normal);
    EXPECT_EQ(knockOut.ticks, 8);
    EXPECT_EQ(knockOut.targetCanActTicks, 7);
    EXPECT_EQ(knockOut.targetCanActTicksAtEnd, 0);

    // Every super now starts with an activation that hits and triggers the cinematic.
    battle.databases->cardDatabase.entries.assign(
        8, {.cost = 1, .activationAction = {TestContent::Activation}, .cinematicStarterAction = {0}});
    battle.Run(1);
    battle.model.Tick(true);
    const PredictionResult super = ResultOf(0, AIAction::Super0);
    EXPECT_EQ(super.superTriggered, 1);
    EXPECT_EQ(super.ticks, 34);
    EXPECT_EQ(super.selfStaminaTicksSpent, 90 - 34);

    battle.Put(1, TestContent::Activation, 20);
    battle.model.Tick(true);
    EXPECT_EQ(ResultOf(0, AIAction::Idle).superTriggered, -1);
}

TEST_F(ForecastTest, GivesUpOnBattlersThatNeverGetFree)
{
    battle.StartFight(9);
    battle.databases->stateDatabase.entries[TestContent::HitFront].keyframes.resize(1);
    battle.databases->cardDatabase.entries.assign(8, {.activationAction = {TestContent::Idle}});
    battle.Put(1, TestContent::HitFront);
    battle.model.Tick(true);
    EXPECT_EQ(ResultOf(0, AIAction::Idle).ticks, 151);
    EXPECT_EQ(ResultOf(0, AIAction::Super0).ticks, 181);
}

} // namespace
} // namespace ZUB
