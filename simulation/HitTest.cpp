#include "simulation/HitDetection.h"
#include "simulation/HitHandler.h"
#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using enum GameInputActions;

constexpr int k_attacks = TestContent::Combo;

// Both battlers reach each other and strike in the next tick, unless a test changes their states.
class HitTest : public testing::Test
{
protected:
    HitTest() { battle.StartFight(1.5f); }

    void Strike(int id, int stateId = k_attacks)
    {
        const int hitTick = Keyframes(stateId)[1].Tick;
        battle.Put(id, stateId, hitTick - 1);
        battle.EditBattler(
            id, [](BattlerCoreState& battler) { battler.Statistics.LastCommandType = CommandType::Normal; });
    }
    std::vector<StateKeyframe>& Keyframes(int stateId)
    {
        return battle.databases->StateDatabase.Entries[stateId].Keyframes;
    }
    HitBoxEffect::Data& EffectOf(int stateId) { return Keyframes(stateId)[1].HitDef->HitBoxEffect.EffectOnHit; }

    TestBattle battle;
};

TEST_F(HitTest, OfATradeOnlyTheStrongerHitLandsAndOfEqualOnesBoth)
{
    EffectOf(k_attacks + 1).Priority = 1;
    Strike(0, k_attacks + 2); // priority 2, damage 90
    Strike(1, k_attacks + 1);
    battle.Run(1);
    EXPECT_EQ(battle.model.TempState().Hits.size(), 2u);
    EXPECT_EQ(battle.Battler(0).Health.Value, 3000);
    EXPECT_EQ(battle.Battler(1).Health.Value, 2910);

    battle.Run(40);
    EffectOf(k_attacks + 1).Priority = 2;
    Strike(0, k_attacks + 2);
    Strike(1, k_attacks + 1);
    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.Position.Value.x = 1.5f; });
    battle.EditBattler(0, [](BattlerCoreState& battler) { battler.Position.Value.x = 0; });
    battle.Run(1);
    EXPECT_EQ(battle.Battler(0).Health.Value, 2940);
    EXPECT_EQ(battle.Battler(1).Health.Value, 2820);
}

TEST_F(HitTest, AHitPausesBothAndStunsItsTarget)
{
    Strike(0);
    battle.Run(1);
    const BattlerCoreState& attacker = battle.Battler(0);
    const BattlerCoreState& target = battle.Battler(1);
    EXPECT_EQ(target.State.StateId, TestContent::HitFront);
    EXPECT_EQ(target.State.HitStun, 24);
    EXPECT_EQ(target.KnockbackPosition.Value, (Float2{1.5f, 0}));
    EXPECT_EQ(target.HitCounter.Value, 1);
    EXPECT_EQ(attacker.Paused.Ticks, 8);
    EXPECT_EQ(attacker.Statistics.MainNormalHit, 1);

    battle.Run(8);
    EXPECT_EQ(target.State.CurrentTick, 0);
    EXPECT_EQ(attacker.State.CurrentTick, 8);
    battle.Run(1);
    EXPECT_EQ(target.State.CurrentTick, 1);
    EXPECT_EQ(attacker.State.CurrentTick, 9);
}

// Combos live on this: while one battler is held, nobody who comes after it is hit.
TEST_F(HitTest, APausedBattlerEndsTheSearchForHits)
{
    Strike(1);
    battle.EditBattler(0, [](BattlerCoreState& battler) { battler.Paused.Ticks = 1; });
    battle.Edit([](BattleState& state) {
        ProjectileCoreState& bolt = state.CoreState.Projectiles.emplace_back();
        bolt.ProjectileState.CurrentTick = 10;
        bolt.Position.Value = state.CoreState.Battlers[1].Position.Value;
        bolt.Direction.Value = {1, 0};
    });
    battle.Run(1);
    EXPECT_TRUE(battle.model.TempState().Hits.empty());

    Strike(0);
    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.Paused.Ticks = 1; });
    battle.Run(1);
    ASSERT_EQ(battle.model.TempState().Hits.size(), 1u);
    EXPECT_EQ(battle.model.TempState().Hits[0].OwnerId, 0);
}

TEST_F(HitTest, TheTargetsImmunityDecidesWhatAHitDoes)
{
    const struct
    {
        HitImmunity immunity;
        int damage;
        int stateId;
        int blocked;
    } cases[] = {
        {{.isImmune = true}, 0, TestContent::Idle, 0},
        {{.isJuggling = true}, 25, TestContent::KnockedDown, 0},
        {{.isGuarding = true}, 5, TestContent::Blocked, 1},
        {{.isJuggling = true, .isGuarding = true}, 5, TestContent::Blocked, 1},
        {{.isSuperArmor = true}, 50, TestContent::Idle, 0},
    };
    const BattleState start = battle.model.BattleState();
    for (const auto& c : cases)
    {
        battle.Edit([&](BattleState& state) { state = start; });
        Keyframes(TestContent::Idle)[0].HitImmunity = c.immunity;
        Strike(0);
        battle.Run(1);
        EXPECT_EQ(battle.Battler(1).Health.Value, 3000 - c.damage) << c.stateId;
        EXPECT_EQ(battle.Battler(1).State.StateId, c.stateId);
        EXPECT_EQ(battle.Battler(1).Statistics.BlockedHit, c.blocked);
        if (c.stateId == TestContent::Idle)
            EXPECT_EQ(battle.Battler(1).KnockbackPosition.Value, Float2{});
    }
}

TEST_F(HitTest, OnlyAKillingHitKills)
{
    const auto strikeAt = [&](int health, bool isKilling) {
        EffectOf(k_attacks).IsKillingDamage = isKilling;
        battle.EditBattler(1, [&](BattlerCoreState& battler) {
            battler.Health.Value = health;
            battler.Position.Value.x = battle.Battler(0).Position.Value.x + 1.5f;
        });
        Strike(0);
        battle.Run(1);
    };
    strikeAt(30, false);
    EXPECT_FALSE(battle.Battler(1).Health.IsDead);
    EXPECT_EQ(battle.Battler(1).Health.Value, -20);
    strikeAt(50, true);
    EXPECT_TRUE(battle.Battler(1).Health.IsDead);
    EXPECT_EQ(battle.Battler(1).State.StateId, TestContent::KnockedOut);
    EXPECT_EQ(battle.Battler(1).Paused.Ticks, 0);
    EXPECT_EQ(battle.Core().GameResult, (GameResult{GameEndReason::KO, 0, {3000, 3000, 0}, {0, 0, 0}}));
    battle.Run(1);
    EXPECT_EQ(battle.Phase(), TickType::KOPause);
}

TEST_F(HitTest, ASecondaryHitIsntCounted)
{
    Keyframes(k_attacks)[1].HitDef->IsSecondaryHit = true;
    Strike(0);
    battle.Run(1);
    EXPECT_EQ(battle.Battler(1).Health.Value, 2950);
    EXPECT_EQ(battle.Battler(0).Statistics.MainNormalHit, 0);
}

TEST_F(HitTest, AComboIsCountedUntilTheStunIsOver)
{
    battle.Put(1, TestContent::Idle);
    battle.EditBattler(1, [](BattlerCoreState& battler) {
        battler.State.HitStun = 5;
        battler.HitCounter = {3, 100};
    });
    battle.Run(5);
    EXPECT_EQ(battle.Battler(1).HitCounter.TotalDamage, 100);
    battle.Run(1);
    EXPECT_EQ(battle.Battler(1).HitCounter.TotalDamage, 0);
}

TEST_F(HitTest, ADoubleKnockOutIsADraw)
{
    for (int id = 0; id < 2; ++id)
    {
        battle.EditBattler(id, [&](BattlerCoreState& battler) { battler.Health.Value = 40 - id; });
        Strike(id);
    }
    battle.Run(1);
    EXPECT_EQ(battle.Core().GameResult, (GameResult{GameEndReason::KO, -1, {0, 3011, 11}, {0, 3010, 10}}));
}

TEST_F(HitTest, TheCinematicHitOfASuperPutsItsTargetWhereTheNextCardWantsIt)
{
    battle.Edit([](BattleState& state) {
        state.CoreState.GlobalBattleState.SetSuperActivationTickType(0);
        state.CoreState.GlobalBattleState.ApplyNextTickType();
        state.CoreState.GlobalBattleState.SetNextSuperTime();
        state.CoreState.Battlers[0].State = {TestContent::Linker, 0, 21};
        state.CoreState.Battlers[0].HitKnockbackTarget.Value = 3;
    });
    battle.Run(1);
    ASSERT_EQ(battle.Phase(), TickType::SuperTime);
    const float way = battle.Battler(1).Position.Value.x - battle.Battler(0).Position.Value.x;
    EXPECT_FLOAT_EQ(way + battle.Battler(1).KnockbackPosition.Value.x, 3.5f); // and the hit's own half unit
    EXPECT_EQ(battle.Battler(1).Health.Value, 2880);
}

TEST(TrainingTest, NobodyDiesAndEveryoneRefillsInNeutral)
{
    TestContent::Settings settings;
    settings.isTraining = true;
    TestBattle battle(settings);
    battle.StartFight(1.5f);
    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.Health.Value = 10; });
    battle.Put(0, k_attacks, 7);
    battle.Put(1, TestContent::Blocked);
    battle.databases->StateDatabase.Entries[TestContent::Blocked].Keyframes[0].HitImmunity = {};
    battle.Run(1);
    EXPECT_EQ(battle.Battler(1).Health.Value, -40);
    battle.Run(100);
    EXPECT_EQ(battle.Phase(), TickType::Normal);
    EXPECT_EQ(battle.Battler(1).Health.Value, 3000);
    EXPECT_EQ(battle.Battler(1).Stamina.Value, 1800);
}

TEST(HitBoxTest, ReachesARingAndACone)
{
    const Float2 up{0, 1};
    const struct
    {
        HitBox box;
        Float2 target;
        bool hits;
    } cases[] = {
        {{{}, 180, 1, 2}, {0, 2}, true},     {{{}, 180, 1, 2}, {0, -1}, true},
        {{{}, 180, 1, 2}, {0, 0.9f}, false}, {{{}, 180, 1, 2}, {0, 2.1f}, false},
        {{{}, 0, 0, 2}, {0, -2}, true},      {{{}, 90, 0, 2}, {1, 0}, true}, // exactly beside
        {{{}, 90, 0, 2}, {1, -0.1f}, false}, {{{}, 30, 0, 2}, {0.5f, 1}, true},
        {{{}, 30, 0, 2}, {0.6f, 1}, false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(BattlerHitDetection::CheckHitBoxHit(c.box, up, c.target), c.hits)
            << c.box.angle << ": " << c.target.x << ", " << c.target.y;
}

TEST(HitHandlerTest, AllHitsOfATickCountAndTheFirstOfTheStrongestDecides)
{
    const HitReactionSetDatabase reactions{{{false, {{7, {0, 1}}}}, {false, {{8, {0, 1}}}}}};
    const Hit killing{.Damage = 10, .IsKillingDamage = true, .Priority = 1, .TargetId = 1, .KOHitReactionSetId = 0};
    const Hit other{.Damage = 10, .Priority = 1, .TargetId = 1, .KOHitReactionSetId = 1};
    for (const bool isKillingFirst : {true, false})
    {
        CoreState core;
        core.Battlers[1].Health.Value = 15;
        TempState temp;
        temp.Hits = {isKillingFirst ? killing : other, isKillingFirst ? other : killing};
        HitHandler::Update(core, reactions, temp);
        EXPECT_EQ(core.Battlers[1].Health.Value, -5);
        EXPECT_TRUE(core.Battlers[1].Health.IsDead);
        EXPECT_EQ(core.Battlers[1].State.StateId, isKillingFirst ? 7 : 8);
    }
}

TEST(HitReactionSetTest, TheFirstOfEquallyFittingDirectionsWins)
{
    const HitReactionSetData same{true, {{7, {0, 1}}, {8, {0, 1}}, {9, {0, -1}}}};
    EXPECT_EQ(same.GetHitReaction({0, 1}).HitReactionStateId, 7);
    EXPECT_EQ(same.GetHitReaction({0, -1}).HitReactionStateId, 9);
    const auto none = HitReactionSetData{true, {}}.GetHitReaction({0, 1});
    EXPECT_TRUE(none.AlignWithHitDirection);
    EXPECT_EQ(none.HitReactionStateId, 0);
}

} // namespace
} // namespace ZUB
