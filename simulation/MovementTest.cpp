#include "simulation/BattlerRecovery.h"
#include "simulation/BattlerSpawnProjectiles.h"
#include "simulation/PositionUpdate.h"
#include "simulation/TargetingUpdate.h"
#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(MovementTest, KeepsBattlersBetweenTheirLeastAndMostDistance)
{
    const struct
    {
        float position0, position1, moved0, moved1;
        float end0, end1;
    } cases[] = {
        {0, 0.5f, 0, 0, -0.25f, 0.75f},                                           // each gives way by half
        {0, 12, 0, 1, 0, 10},                                                     // only who moved comes back
        {0, 12, 1, 1, 1, 11},           {0, 12, 0, 0, 1, 11}, {0, 1, 0, 1, 0, 1}, // the bounds are allowed
        {0, 10, 0, 1, 0, 10},           {3, 3, 0, 0, 3, 3},                       // on one point there is no way apart
    };
    for (const auto& c : cases)
    {
        BattlerCoreState battler0;
        BattlerCoreState battler1;
        battler0.Position.Value.x = c.position0;
        battler1.Position.Value.x = c.position1;
        battler0.PreviousPosition.Value.x = c.position0 - c.moved0;
        battler1.PreviousPosition.Value.x = c.position1 - c.moved1;
        PositionUpdate::UpdatePositionRestrictions(battler0, battler1);
        EXPECT_EQ(battler0.Position.Value.x, c.end0) << c.position1;
        EXPECT_EQ(battler1.Position.Value.x, c.end1) << c.position1;
    }
}

TEST(MovementTest, KnockbackFadesBySixteenthsAndThenEnds)
{
    BattlerCoreState battler;
    battler.KnockbackPosition.Value = {1, 0};
    PositionUpdate::UpdateBattlerPosition(battler, {});
    EXPECT_EQ(battler.Position.Value.x, 0.0625f);
    PositionUpdate::UpdateBattlerPosition(battler, {});
    EXPECT_EQ(battler.Position.Value.x, 0.0625f + 0.05859375f);

    int ticks = 2;
    for (; battler.KnockbackPosition.Value != Float2{}; ++ticks)
        PositionUpdate::UpdateBattlerPosition(battler, {});
    EXPECT_EQ(ticks, 108); // 0.9375^108 is the first below a thousandth
    EXPECT_NEAR(battler.Position.Value.x, 1, 1e-5);
}

TEST(MovementTest, APausedStateKeepsItsTick)
{
    StateDatabase states{{{.Keyframes = {{.Tick = 0}, {.Tick = 5}, {.Tick = 5}, {.Tick = 9}}}}};
    BattlerCoreState battler;
    battler.State.CurrentTick = 4;
    battler.Paused.Ticks = 3;
    for (int partial = 1; partial <= 3; ++partial)
    {
        StateUpdate::UpdateBattler(battler, states);
        EXPECT_EQ(battler.State.CurrentTick, 4);
        EXPECT_EQ(battler.State.PartialTick, partial);
    }
    StateUpdate::UpdateBattler(battler, states);
    EXPECT_EQ(battler.State.CurrentTick, 5);
    EXPECT_EQ(battler.State.PartialTick, 0);
    EXPECT_EQ(battler.State.KeyframeIndex, 2); // past both that begin here
}

TEST(MovementTest, AStateHandsOverUnlessItsBattlerIsHeldDeadOrTooFarAway)
{
    const struct
    {
        int pausedTicks;
        bool isDead;
        float distance;
        bool handsOver;
    } cases[] = {{0, false, 2, true}, {1, false, 2, false}, {0, true, 2, false}, {0, false, 2.1f, false}};
    const StateKeyframe keyframe{.NextState = {7, 2}};
    for (const auto& c : cases)
    {
        CoreState core;
        BattlerCoreState& battler = core.Battlers[0];
        battler.Targeter.Target = 1;
        battler.State = {.StateId = 3, .Level = 5, .CurrentTick = 9, .HitStun = 4};
        battler.Paused.Ticks = c.pausedTicks;
        battler.Health.IsDead = c.isDead;
        core.Battlers[1].Position.Value = {0, c.distance};
        EXPECT_EQ(StateUpdate::EnterNextState(core, battler, keyframe), c.handsOver);
        EXPECT_EQ(battler.State.StateId, c.handsOver ? 7 : 3);
        EXPECT_EQ(battler.State.CurrentTick, c.handsOver ? 0 : 9);
        EXPECT_EQ(battler.State.Level, 5);
    }
}

TEST(MovementTest, FacesTheTargetUntilItEscapesTracking)
{
    const StateKeyframe turning{.Targeting = Targeting::TurnToTarget};
    const StateKeyframe locking{.Targeting = Targeting::UpdateTracking | Targeting::TurnToTarget};
    BattlerCoreState battler;
    BattlerCoreState target;
    target.Position.Value = {0, -3};
    TargetingUpdate::UpdateBattlerTargeter(battler, turning, target);
    EXPECT_EQ(battler.Direction.Value, (Float2{0, -1}));

    TargetingUpdate::UpdateBattlerTargetable(target, {.Targeting = Targeting::EscapeTracking});
    target.Position.Value = {4, 0};
    TargetingUpdate::UpdateBattlerTargeter(battler, turning, target);
    EXPECT_EQ(battler.Direction.Value, (Float2{0, -1}));
    TargetingUpdate::UpdateBattlerTargeter(battler, locking, target);
    EXPECT_EQ(battler.Direction.Value, (Float2{1, 0}));

    target.Position = battler.Position;
    TargetingUpdate::UpdateBattlerTargeter(battler, locking, target);
    EXPECT_EQ(battler.Direction.Value, (Float2{0, 0}));
}

TEST(MovementTest, LocalFramesFaceAlongTheirYAxis)
{
    const Float2 right{1, 0};
    EXPECT_EQ(TransformVector({0, 1}, right), right);
    EXPECT_EQ(TransformVector({1, 0}, right), (Float2{0, -1}));
    const Float2 slanted{0.6f, 0.8f};
    const Float2 back = InverseTransformVector(TransformVector({2, 3}, slanted), slanted);
    EXPECT_FLOAT_EQ(back.x, 2);
    EXPECT_FLOAT_EQ(back.y, 3);
}

TEST(MovementTest, StaminaStaysInItsBounds)
{
    StateDatabase states{
        {{.StaminaRechargeModifier = 10, .Keyframes = {{}}}, {.StaminaRechargeModifier = -10, .Keyframes = {{}}}}};
    CoreState core;
    core.Battlers[0].Stamina.Value = 1795;
    core.Battlers[1].State.StateId = 1;
    core.Battlers[1].Stamina.Value = 3;
    core.Battlers[1].DodgeStaling.Value = 1;
    for (int i = 0; i < 2; ++i)
        RecoverStaminaAndDodgeCharges::Update(core, states);
    EXPECT_EQ(core.Battlers[0].Stamina.Value, 1800);
    EXPECT_EQ(core.Battlers[1].Stamina.Value, 0);
    EXPECT_EQ(core.Battlers[1].DodgeStaling.Value, 0);
}

TEST(MovementTest, AnOldProjectileGivesItsPlaceToTheLast)
{
    ProjectileStateDatabase states{{{.Duration = 10, .Keyframes = {{}}}}};
    CoreState core;
    core.Projectiles.resize(3);
    for (int i = 0; i < 3; ++i)
        core.Projectiles[i].Projectile.InstanceId = i;
    core.Projectiles[0].ProjectileState.CurrentTick = 9;
    StateUpdate::UpdateAllProjectiles(core, states);
    ASSERT_EQ(core.Projectiles.size(), 3u);
    StateUpdate::UpdateAllProjectiles(core, states);
    ASSERT_EQ(core.Projectiles.size(), 2u);
    EXPECT_EQ(core.Projectiles[0].Projectile.InstanceId, 2);
    EXPECT_EQ(core.Projectiles[0].ProjectileState.CurrentTick, 2); // it has had its turn, and only one
}

TEST(MovementTest, AProjectileCanStartFromTheTarget)
{
    CoreState core;
    core.Battlers[0].Targeter.Target = 1;
    core.Battlers[0].Direction.Value = {1, 0};
    core.Battlers[1].Position.Value = {4, 0};
    const StateKeyframe keyframe{
        .Projectiles = {{.OffsetReference = OffsetReference::Target, .Offset = {0, 1}, .Direction = {0, -1}}}};
    BattlerSpawnProjectiles::UpdateBattler(core, 0, keyframe);
    ASSERT_EQ(core.Projectiles.size(), 1u);
    EXPECT_EQ(core.Projectiles[0].Position.Value, (Float2{5, 0}));
    EXPECT_EQ(core.Projectiles[0].Direction.Value, (Float2{-1, 0}));
}

// A keyframe spawns on every tick that it lasts, and a spawn is never dropped.
TEST(MovementTest, SpawnsAsManyProjectilesAsAreAuthored)
{
    TestBattle battle;
    auto& spawner = battle.databases->StateDatabase.Entries[TestContent::SpecialSpawner];
    spawner.Keyframes[2].Tick = 38; // from 18 on: 20 ticks of 3 projectiles
    battle.StartFight(9);
    battle.Put(0, TestContent::SpecialSpawner, 0, 4);
    battle.Run(18);
    ASSERT_EQ(battle.Core().Projectiles.size(), 3u);
    const ProjectileCoreState& first = battle.Core().Projectiles[0];
    EXPECT_EQ(first.Position.Value, (Float2{0.5f, 0}));
    EXPECT_EQ(first.ProjectileState.Level, 4);
    EXPECT_EQ(
        first.Projectile.InstanceId,
        static_cast<int>(TestContent::SpecialSpawner * 100u + battle.Tick() * 1000000u + 10u));
    battle.Run(30);
    EXPECT_EQ(battle.Core().Projectiles.size(), 60u);
}

} // namespace
} // namespace ZUB
