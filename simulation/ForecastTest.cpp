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
        for (const PredictionRequest& request : battle.model.TempState().PredictionRequests)
            if (request.BattlerId == id)
                actions.push_back(request.AIAction);
        return actions;
    }
    PredictionResult ResultOf(int id, AIAction action) const
    {
        const TempState& temp = battle.model.TempState();
        for (std::size_t i = 0; i < temp.PredictionRequests.size(); ++i)
            if (temp.PredictionRequests[i].BattlerId == id && temp.PredictionRequests[i].AIAction == action)
                return temp.PredictionResults[i];
        ADD_FAILURE() << "No forecast of " << static_cast<int>(action);
        return {};
    }

    TestBattle battle;
};

TEST_F(ForecastTest, JudgesWhatEachBattlerCouldStart)
{
    battle.Edit([](BattleState& state) {
        state.CoreState.Battlers[0].Stamina.Value = 1800;
        state.CoreState.Battlers[1].Stamina.Value = 0;
        for (int slot = 0; slot < 4; ++slot)
            state.InputState.Battlers[0].Cards[slot] = static_cast<std::uint8_t>(slot * 3); // only 2 and 0 or 3 fit
    });
    battle.databases->CardDatabase.Entries[0].FinalStanceId = 9;
    battle.databases->CardDatabase.Entries[3].FinalStanceId = 9;
    battle.databases->CardDatabase.Entries[6].FinalStanceId = 1;
    battle.databases->CardDatabase.Entries[1].InitialStanceId = 1;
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
    battle.databases->StateDatabase.Entries[TestContent::Guard].Keyframes[0].CancellableInto = {ActionType::Special};
    battle.Put(0, TestContent::Guard);
    battle.EditBattler(0, [](BattlerCoreState& battler) { battler.Stamina.Value = 1800; });
    battle.model.Tick(true);
    ASSERT_FALSE(ActionsOf(0).empty());
    EXPECT_EQ(battle.model.TempState().PredictionRequests[0].Action.StateId, -1);
}

TEST_F(ForecastTest, StopsOnceBothAreFreeButGivesProjectilesTheirTime)
{
    battle.model.Tick(true);
    const PredictionResult idle = ResultOf(0, AIAction::Idle);
    EXPECT_EQ(idle.Ticks, 1);
    EXPECT_EQ(idle.SelfCanActTicksAtEnd, 1);
    EXPECT_EQ(idle.TargetIsIdleTicks, 1);
    EXPECT_EQ(idle.SelfStaminaTicksSpent, -1); // it recovers

    const PredictionResult backdash = ResultOf(0, AIAction::Backdash);
    EXPECT_EQ(backdash.Ticks, 25);
    EXPECT_EQ(backdash.SelfCanActTicks, 1);
    EXPECT_EQ(backdash.TargetCanActTicks, 25);

    battle.Edit([](BattleState& state) {
        state.CoreState.Projectiles.emplace_back().Position.Value = {0, 50}; // passes by
    });
    battle.model.Tick(true);
    EXPECT_EQ(ResultOf(0, AIAction::Idle).Ticks, 30);
}

TEST_F(ForecastTest, SeesDamageKnockOutsAndSupers)
{
    battle.StartFight(1.5f);
    battle.EditBattler(0, [](BattlerCoreState& battler) { battler.Stamina.Value = 1800; });
    battle.Run(1);
    battle.model.Tick(true);
    EXPECT_EQ(ResultOf(0, AIAction::Normal).TargetHealthLost, 50);
    EXPECT_EQ(ResultOf(1, AIAction::Normal).SelfHealthLost, 0);

    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.Health.Value = 10; });
    battle.model.Tick(true);
    const PredictionResult knockOut = ResultOf(0, AIAction::Normal);
    EXPECT_EQ(knockOut.Ticks, 8);
    EXPECT_EQ(knockOut.TargetCanActTicks, 7);
    EXPECT_EQ(knockOut.TargetCanActTicksAtEnd, 0);

    // Whichever state a super starts, it triggers.
    battle.databases->CardDatabase.Entries.assign(
        8, {.Cost = 1, .ActivationAction = {TestContent::Activation}, .CinematicStarterAction = {0}});
    battle.Run(1);
    battle.model.Tick(true);
    const PredictionResult super = ResultOf(0, AIAction::Super0);
    EXPECT_EQ(super.SuperTriggered, 1);
    EXPECT_EQ(super.Ticks, 34);
    EXPECT_EQ(super.SelfStaminaTicksSpent, 90 - 34);

    battle.Put(1, TestContent::Activation, 20);
    battle.model.Tick(true);
    EXPECT_EQ(ResultOf(0, AIAction::Idle).SuperTriggered, -1);
}

TEST_F(ForecastTest, GivesUpOnBattlersThatNeverGetFree)
{
    battle.StartFight(9);
    battle.databases->StateDatabase.Entries[TestContent::HitFront].Keyframes.resize(1);
    battle.databases->CardDatabase.Entries.assign(8, {.ActivationAction = {TestContent::Idle}});
    battle.Put(1, TestContent::HitFront);
    battle.model.Tick(true);
    EXPECT_EQ(ResultOf(0, AIAction::Idle).Ticks, 151);
    EXPECT_EQ(ResultOf(0, AIAction::Super0).Ticks, 181);
}

} // namespace
} // namespace ZUB
