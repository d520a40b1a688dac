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
        {0, 0.5f, 0, 0, -0.25f, 0.75f}, // each is pushed by half the overlap
        {0, 12, 0, 1, 0, 10},           // only the moving battler is pulled back
        {0, 12, 1, 1, 1, 11},           {0, 12, 0, 0, 1, 11}, {0, 1, 0, 1, 0, 1}, // distances at the limits are valid
        {0, 10, 0, 1, 0, 10},           {3, 3, 0, 0, 3, 3},                       // same place: no direction to push
    };
    for (const auto& c : cases)
    {
        BattlerCoreState battler0;
        BattlerCoreState battler1;
        battler0.position.value.x = c.position0;
        battler1.position.value.x = c.position1;
        battler0.previousPosition.value.x = c.position0 - c.moved0;
        battler1.previousPosition.value.x = c.position1 - c.moved1;
        PositionUpdate::UpdatePositionRestrictions(battler0, battler1);
        EXPECT_EQ(battler0.position.value.x, c.end0) << c.position1;
        EXPECT_EQ(battler1.position.value.x, c.end1) << c.position1;
    }
}

TEST(MovementTest, KnockbackFadesBySixteenthsAndThenEnds)
{
    BattlerCoreState battler;
    battler.knockbackPosition.value = {1, 0};
    PositionUpdate::UpdateBattlerPosition(battler, {});
    EXPECT_EQ(battler.position.value.x, 0.0625f);
    PositionUpdate::UpdateBattlerPosition(battler, {});
    EXPECT_EQ(battler.position.value.x, 0.0625f + 0.05859375f);

    int ticks = 2;
    for (; battler.knockbackPosition.value != Float2{}; ++ticks)
        PositionUpdate::UpdateBattlerPosition(battler, {});
    EXPECT_EQ(ticks, 108); // 0.9375^108 is the first power below 0.001, where the knockback ends
    EXPECT_NEAR(battler.position.value.x, 1, 1e-5);
}

TEST(MovementTest, APausedStateKeepsItsTick)
{
    StateDatabase states{{{.keyframes = {{.tick = 0}, {.tick = 5}, {.tick = 5}, {.tick = 9}}}}};
    BattlerCoreState battler;
    battler.state.currentTick = 4;
    battler.paused.ticks = 3;
    for (int partial = 1; partial <= 3; ++partial)
    {
        StateUpdate::UpdateBattler(battler, states);
        EXPECT_EQ(battler.state.currentTick, 4);
        EXPECT_EQ(battler.state.partialTick, partial);
    }
    StateUpdate::UpdateBattler(battler, states);
    EXPECT_EQ(battler.state.currentTick, 5);
    EXPECT_EQ(battler.state.partialTick, 0);
    EXPECT_EQ(battler.state.keyframeIndex, 2); // of the two keyframes at this tick, the last one counts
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
    const StateKeyframe keyframe{.nextState = {7, 2}};
    for (const auto& c : cases)
    {
        CoreState core;
        BattlerCoreState& battler = core.battlers[0];
        battler.targeter.target = 1;
        battler.state = {.stateId = 3, .level = 5, .currentTick = 9, .hitStun = 4};
        battler.paused.ticks = c.pausedTicks;
        battler.health.isDead = c.isDead;
        core.battlers[1].position.value = {0, c.distance};
        EXPECT_EQ(StateUpdate::EnterNextState(core, battler, keyframe), c.handsOver);
        EXPECT_EQ(battler.state.stateId, c.handsOver ? 7 : 3);
        EXPECT_EQ(battler.state.currentTick, c.handsOver ? 0 : 9);
        EXPECT_EQ(battler.state.level, 5);
    }
}

TEST(MovementTest, FacesTheTargetUntilItEscapesTracking)
{
    const StateKeyframe turning{.targeting = Targeting::TurnToTarget};
    const StateKeyframe locking{.targeting = Targeting::UpdateTracking | Targeting::TurnToTarget};
    BattlerCoreState battler;
    BattlerCoreState target;
    target.position.value = {0, -3};
    TargetingUpdate::UpdateBattlerTargeter(battler, turning, target);
    EXPECT_EQ(battler.direction.value, (Float2{0, -1}));

    TargetingUpdate::UpdateBattlerTargetable(target, {.targeting = Targeting::EscapeTracking});
    target.position.value = {4, 0};
    TargetingUpdate::UpdateBattlerTargeter(battler, turning, target);
    EXPECT_EQ(battler.direction.value, (Float2{0, -1}));
    TargetingUpdate::UpdateBattlerTargeter(battler, locking, target);
    EXPECT_EQ(battler.direction.value, (Float2{1, 0}));

    target.position = battler.position;
    TargetingUpdate::UpdateBattlerTargeter(battler, locking, target);
    EXPECT_EQ(battler.direction.value, (Float2{0, 0}));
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
        {{.staminaRechargeModifier = 10, .keyframes = {{}}}, {.staminaRechargeModifier = -10, .keyframes = {{}}}}};
    CoreState core;
    core.battlers[0].stamina.value = 1795;
    core.battlers[1].state.stateId = 1;
    core.battlers[1].stamina.value = 3;
    core.battlers[1].dodgeStaling.value = 1;
    for (int i = 0; i < 2; ++i)
        RecoverStaminaAndDodgeCharges::Update(core, states);
    EXPECT_EQ(core.battlers[0].stamina.value, 1800);
    EXPECT_EQ(core.battlers[1].stamina.value, 0);
    EXPECT_EQ(core.battlers[1].dodgeStaling.value, 0);
}

TEST(MovementTest, AnOldProjectileGivesItsPlaceToTheLast)
{
    ProjectileStateDatabase states{{{.duration = 10, .keyframes = {{}}}}};
    CoreState core;
    core.projectiles.resize(3);
    for (int i = 0; i < 3; ++i)
        core.projectiles[i].projectile.instanceId = i;
    core.projectiles[0].projectileState.currentTick = 9;
    StateUpdate::UpdateAllProjectiles(core, states);
    ASSERT_EQ(core.projectiles.size(), 3u);
    StateUpdate::UpdateAllProjectiles(core, states);
    ASSERT_EQ(core.projectiles.size(), 2u);
    EXPECT_EQ(core.projectiles[0].projectile.instanceId, 2);
    // The last projectile has taken the place of the first. In this update, it has advanced once, not twice.
    EXPECT_EQ(core.projectiles[0].projectileState.currentTick, 2);
}

TEST(MovementTest, AProjectileCanStartFromTheTarget)
{
    CoreState core;
    core.battlers[0].targeter.target = 1;
    core.battlers[0].direction.value = {1, 0};
    core.battlers[1].position.value = {4, 0};
    const StateKeyframe keyframe{
        .projectiles = {{.offsetReference = OffsetReference::Target, .offset = {0, 1}, .direction = {0, -1}}}};
    BattlerSpawnProjectiles::UpdateBattler(core, 0, keyframe);
    ASSERT_EQ(core.projectiles.size(), 1u);
    EXPECT_EQ(core.projectiles[0].position.value, (Float2{5, 0}));
    EXPECT_EQ(core.projectiles[0].direction.value, (Float2{-1, 0}));
}

// A keyframe spawns its projectiles in every tick until the next keyframe, and there is no limit to their number.
TEST(MovementTest, SpawnsAsManyProjectilesAsAreAuthored)
{
    TestBattle battle;
    auto& spawner = battle.databases->stateDatabase.entries[TestContent::SpecialSpawner];
    spawner.keyframes[2].tick = 38; // the spawning keyframe lasts from tick 18 to 37: 20 times 3 projectiles
    battle.StartFight(9);
    battle.Put(0, TestContent::SpecialSpawner, 0, 4);
    battle.Run(18);
    ASSERT_EQ(battle.Core().projectiles.size(), 3u);
    const ProjectileCoreState& first = battle.Core().projectiles[0];
    EXPECT_EQ(first.position.value, (Float2{0.5f, 0}));
    EXPECT_EQ(first.projectileState.level, 4);
    EXPECT_EQ(
        first.projectile.instanceId,
        static_cast<int>(TestContent::SpecialSpawner * 100u + battle.Tick() * 1000000u + 10u));
    battle.Run(30);
    EXPECT_EQ(battle.Core().projectiles.size(), 60u);
}

} // namespace
} // namespace ZUB
