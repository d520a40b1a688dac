#include "simulation/TestBattle.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using testing::ElementsAre;
using enum GameInputActions;

std::array<int, 4> HandOf(const BattlerInputState& input)
{
    return {input.cards[0], input.cards[1], input.cards[2], input.cards[3]};
}

TEST(BattleModelTest, ABattleOfIdlersEndsWhenTheClockDoes)
{
    TestBattle battle;
    EXPECT_EQ(battle.Phase(), TickType::Startup);

    const struct
    {
        TickType phase;
        int firstTick;
        int clockLeft;
    } phases[] = {
        {TickType::Intro, 1, 10800},    {TickType::Normal, 181, 10799}, {TickType::KOPause, 10981, 0},
        {TickType::KOFinish, 11041, 0}, {TickType::Outro, 11161, 0},    {TickType::OutroIdle, 11191, 0},
    };
    for (const auto& expected : phases)
    {
        ASSERT_TRUE(battle.RunUntil(expected.phase));
        EXPECT_EQ(battle.Tick(), expected.firstTick) << static_cast<int>(expected.phase);
        EXPECT_EQ(battle.Core().globalBattleState.timeLimitRemainingTicks, expected.clockLeft);
    }
    EXPECT_EQ(battle.Core().gameResult, (GameResult{GameEndReason::TimeOut, -1}));
}

TEST(BattleModelTest, DealsHandsFromTheBattlersSeed)
{
    TestBattle shuffled;
    EXPECT_THAT(HandOf(shuffled.Input(0)), ElementsAre(18, 10, 16, 12));
    EXPECT_EQ(shuffled.Input(0).randomGenerator, 718842323u);

    TestContent::Settings fixedOrder;
    fixedOrder.isFixedDeckOrder = true;
    const TestBattle fixed(fixedOrder);
    EXPECT_THAT(HandOf(fixed.Input(0)), ElementsAre(0, 1, 2, 3));
    EXPECT_EQ(fixed.Input(0).randomGenerator, 0u);

    shuffled.databases->battlerDatabase->entries[0].randomSeed = 0;
    const BattleModel unseeded(shuffled.databases, TestContent::Settings{}, nullptr);
    EXPECT_THAT(HandOf(unseeded.BattleState().inputState.battlers[0]), ElementsAre(0, 1, 2, 3));
}

TEST(BattleModelTest, HealthAndStaminaFollowTheSettings)
{
    auto databases = std::make_shared<BattleSimulationDatabases>(TestContent::CreateDatabases());
    databases->battlerDatabase->entries[1].level = 2;
    const BattleModel model(databases, TestContent::Settings{}, nullptr);
    const auto& [battler0, battler1] = model.BattleState().coreState.battlers;
    EXPECT_EQ(battler0.health.value, 3000);
    EXPECT_EQ(battler1.health.value, 3630);
    EXPECT_EQ(battler1.health.maxValue, 3630);
    EXPECT_EQ(battler1.stamina.value, 5 * 90);
    EXPECT_EQ(battler1.position.value, (Float2{2, 0}));
    EXPECT_EQ(battler1.direction.value, (Float2{-1, 0}));
}

// Tools and tests start incomplete battles, which must run, not crash.
TEST(BattleModelTest, RunsWithoutInputsOrWithFewerBattlers)
{
    auto databases = std::make_shared<BattleSimulationDatabases>(TestContent::CreateDatabases());
    auto inputs = TestContent::CreateFight(1, 1000);

    databases->battlerDatabase->entries.pop_back();
    BattleModel alone(databases, TestContent::Settings{}, inputs);
    EXPECT_EQ(alone.BattleState().coreState.battlers[1].health.maxValue, 0);

    databases->battlerDatabase.reset();
    BattleModel withoutData(databases, TestContent::Settings{}, inputs);
    EXPECT_EQ(withoutData.BattleState().coreState.battlers[1].health.maxValue, 3000);

    BattleModel withoutInputs(databases, TestContent::Settings{}, nullptr);
    for (int i = 0; i < 1000; ++i)
        for (BattleModel* model : {&alone, &withoutData, &withoutInputs})
            model->Tick(true);
    EXPECT_EQ(withoutInputs.BattleState().coreState.globalBattleState.tickType, TickType::Normal);
}

TEST(BattleModelTest, ARollbackBringsBackTheProjectilesInTheirOrder)
{
    TestBattle battle;
    const auto addProjectiles = [&](int count) {
        battle.Edit([&](BattleState& state) {
            for (int i = 1; i <= count; ++i)
                state.coreState.projectiles.emplace_back().projectile.instanceId = i;
        });
    };
    addProjectiles(3);
    BattleSnapshot snapshot;
    battle.model.CreateSnapshot(snapshot);
    addProjectiles(40);
    battle.model.RollbackToSnapshot(snapshot);
    ASSERT_EQ(battle.Core().projectiles.size(), 3u);
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(battle.Core().projectiles[i].projectile.instanceId, i + 1);
}

TEST(BattleModelTest, StatisticsStartAnewInTheBattleAndItsSnapshot)
{
    TestBattle battle;
    battle.StartFight(5);
    battle.Press(0, DodgeLeft);
    battle.Run(1);
    BattleSnapshot snapshot;
    battle.model.CreateSnapshot(snapshot);
    EXPECT_EQ(battle.Battler(0).statistics.GetStatistics(SimulationEventTypes::DodgeExecuted), 1);

    battle.model.ResetStatistics();
    snapshot.ResetStatistics();
    for (const BattleState* state : {&battle.model.BattleState(), &snapshot.BattleState()})
    {
        const Statistics& statistics = state->coreState.battlers[0].statistics;
        for (int type = -1; type <= 10; ++type)
            EXPECT_EQ(statistics.GetStatistics(static_cast<SimulationEventTypes>(type)), 0);
        EXPECT_EQ(statistics.lastCommandType, CommandType::Movement);
    }
}

TEST(BattleModelTest, ASuperActivationLastsUntilItsStateIsOlderThanItsSuperDuration)
{
    TestBattle battle;
    battle.databases->stateDatabase.entries[TestContent::Activation].superDuration = 40;
    battle.databases->cardDatabase.entries.assign(
        8, {.specialAction = {TestContent::Special}, .activationAction = {TestContent::Activation}});
    battle.StartFight(8);
    battle.Press(1, Super01);
    battle.Run(1);
    ASSERT_EQ(battle.Phase(), TickType::SuperActivation);
    EXPECT_EQ(battle.Core().globalBattleState.superTimeSourceId, 1);
    const int frozenAt = battle.Battler(0).state.currentTick;

    battle.Run(40);
    EXPECT_EQ(battle.Phase(), TickType::SuperActivation);
    EXPECT_EQ(battle.Battler(1).state.currentTick, 41);
    EXPECT_EQ(battle.Battler(0).state.currentTick, frozenAt);
    battle.Run(1);
    EXPECT_EQ(battle.Phase(), TickType::Normal);
}

} // namespace
} // namespace ZUB
