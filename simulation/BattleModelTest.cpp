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
    return {input.Cards[0], input.Cards[1], input.Cards[2], input.Cards[3]};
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
        EXPECT_EQ(battle.Core().GlobalBattleState.TimeLimitRemainingTicks, expected.clockLeft);
    }
    EXPECT_EQ(battle.Core().GameResult, (GameResult{GameEndReason::TimeOut, -1}));
}

TEST(BattleModelTest, DealsHandsFromTheBattlersSeed)
{
    TestBattle shuffled;
    EXPECT_THAT(HandOf(shuffled.Input(0)), ElementsAre(18, 10, 16, 12));
    EXPECT_EQ(shuffled.Input(0).RandomGenerator, 718842323u);

    TestContent::Settings fixedOrder;
    fixedOrder.isFixedDeckOrder = true;
    const TestBattle fixed(fixedOrder);
    EXPECT_THAT(HandOf(fixed.Input(0)), ElementsAre(0, 1, 2, 3));
    EXPECT_EQ(fixed.Input(0).RandomGenerator, 0u);

    shuffled.databases->BattlerDatabase->Entries[0].RandomSeed = 0;
    const BattleModel unseeded(shuffled.databases, TestContent::Settings{}, nullptr);
    EXPECT_THAT(HandOf(unseeded.BattleState().InputState.Battlers[0]), ElementsAre(0, 1, 2, 3));
}

TEST(BattleModelTest, HealthAndStaminaFollowTheSettings)
{
    auto databases = std::make_shared<BattleSimulationDatabases>(TestContent::CreateDatabases());
    databases->BattlerDatabase->Entries[1].Level = 2;
    const BattleModel model(databases, TestContent::Settings{}, nullptr);
    const auto& [battler0, battler1] = model.BattleState().CoreState.Battlers;
    EXPECT_EQ(battler0.Health.Value, 3000);
    EXPECT_EQ(battler1.Health.Value, 3630);
    EXPECT_EQ(battler1.Health.MaxValue, 3630);
    EXPECT_EQ(battler1.Stamina.Value, 5 * 90);
    EXPECT_EQ(battler1.Position.Value, (Float2{2, 0}));
    EXPECT_EQ(battler1.Direction.Value, (Float2{-1, 0}));
}

// Odd battles occur in tools and tests: they must run, not crash.
TEST(BattleModelTest, RunsWithoutInputsOrWithFewerBattlers)
{
    auto databases = std::make_shared<BattleSimulationDatabases>(TestContent::CreateDatabases());
    auto inputs = TestContent::CreateFight(1, 1000);

    databases->BattlerDatabase->Entries.pop_back();
    BattleModel alone(databases, TestContent::Settings{}, inputs);
    EXPECT_EQ(alone.BattleState().CoreState.Battlers[1].Health.MaxValue, 0);

    databases->BattlerDatabase.reset();
    BattleModel withoutData(databases, TestContent::Settings{}, inputs);
    EXPECT_EQ(withoutData.BattleState().CoreState.Battlers[1].Health.MaxValue, 3000);

    BattleModel withoutInputs(databases, TestContent::Settings{}, nullptr);
    for (int i = 0; i < 1000; ++i)
        for (BattleModel* model : {&alone, &withoutData, &withoutInputs})
            model->Tick(true);
    EXPECT_EQ(withoutInputs.BattleState().CoreState.GlobalBattleState.TickType, TickType::Normal);
}

TEST(BattleModelTest, ARollbackBringsBackTheProjectilesInTheirOrder)
{
    TestBattle battle;
    const auto addProjectiles = [&](int count) {
        battle.Edit([&](BattleState& state) {
            for (int i = 1; i <= count; ++i)
                state.CoreState.Projectiles.emplace_back().Projectile.InstanceId = i;
        });
    };
    addProjectiles(3);
    BattleSnapshot snapshot;
    battle.model.CreateSnapshot(snapshot);
    addProjectiles(40);
    battle.model.RollbackToSnapshot(snapshot);
    ASSERT_EQ(battle.Core().Projectiles.size(), 3u);
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(battle.Core().Projectiles[i].Projectile.InstanceId, i + 1);
}

TEST(BattleModelTest, StatisticsStartAnewInTheBattleAndItsSnapshot)
{
    TestBattle battle;
    battle.StartFight(5);
    battle.Press(0, DodgeLeft);
    battle.Run(1);
    BattleSnapshot snapshot;
    battle.model.CreateSnapshot(snapshot);
    EXPECT_EQ(battle.Battler(0).Statistics.GetStatistics(SimulationEventTypes::DodgeExecuted), 1);

    battle.model.ResetStatistics();
    snapshot.ResetStatistics();
    for (const BattleState* state : {&battle.model.BattleState(), &snapshot.BattleState()})
    {
        const Statistics& statistics = state->CoreState.Battlers[0].Statistics;
        for (int type = -1; type <= 10; ++type)
            EXPECT_EQ(statistics.GetStatistics(static_cast<SimulationEventTypes>(type)), 0);
        EXPECT_EQ(statistics.LastCommandType, CommandType::Movement);
    }
}

TEST(BattleModelTest, ASuperActivationLastsUntilItsStateIsOlderThanItsSuperDuration)
{
    TestBattle battle;
    battle.databases->StateDatabase.Entries[TestContent::Activation].SuperDuration = 40;
    battle.databases->CardDatabase.Entries.assign(
        8, {.SpecialAction = {TestContent::Special}, .ActivationAction = {TestContent::Activation}});
    battle.StartFight(8);
    battle.Press(1, Super01);
    battle.Run(1);
    ASSERT_EQ(battle.Phase(), TickType::SuperActivation);
    EXPECT_EQ(battle.Core().GlobalBattleState.SuperTimeSourceId, 1);
    const int frozenAt = battle.Battler(0).State.CurrentTick;

    battle.Run(40);
    EXPECT_EQ(battle.Phase(), TickType::SuperActivation);
    EXPECT_EQ(battle.Battler(1).State.CurrentTick, 41);
    EXPECT_EQ(battle.Battler(0).State.CurrentTick, frozenAt);
    battle.Run(1);
    EXPECT_EQ(battle.Phase(), TickType::Normal);
}

} // namespace
} // namespace ZUB
