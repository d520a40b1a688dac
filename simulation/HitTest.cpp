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

// The battlers stand within reach of each other. Strike() makes one of them hit in the next tick.
class HitTest : public testing::Test
{
protected:
    HitTest() { battle.StartFight(1.5f); }

    void Strike(int id, int stateId = k_attacks)
    {
        const int hitTick = Keyframes(stateId)[1].tick;
        battle.Put(id, stateId, hitTick - 1);
        battle.EditBattler(
            id, [](BattlerCoreState& battler) { battler.statistics.lastCommandType = CommandType::Normal; });
    }
    std::vector<StateKeyframe>& Keyframes(int stateId)
    {
        return battle.databases->stateDatabase.entries[stateId].keyframes;
    }
    HitBoxEffect::Data& EffectOf(int stateId) { return Keyframes(stateId)[1].hitDef->hitBoxEffect.effectOnHit; }

    TestBattle battle;
};

TEST_F(HitTest, OfATradeOnlyTheStrongerHitLandsAndOfEqualOnesBoth)
{
    EffectOf(k_attacks + 1).priority = 1;
    Strike(0, k_attacks + 2); // priority 2, damage 90
    Strike(1, k_attacks + 1);
    battle.Run(1);
    EXPECT_EQ(battle.model.TempState().hits.size(), 2u);
    EXPECT_EQ(battle.Battler(0).health.value, 3000);
    EXPECT_EQ(battle.Battler(1).health.value, 2910);

    battle.Run(40);
    EffectOf(k_attacks + 1).priority = 2;
    Strike(0, k_attacks + 2);
    Strike(1, k_attacks + 1);
    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.position.value.x = 1.5f; });
    battle.EditBattler(0, [](BattlerCoreState& battler) { battler.position.value.x = 0; });
    battle.Run(1);
    EXPECT_EQ(battle.Battler(0).health.value, 2940);
    EXPECT_EQ(battle.Battler(1).health.value, 2820);
}

TEST_F(HitTest, AHitPausesBothAndStunsItsTarget)
{
    Strike(0);
    battle.Run(1);
    const BattlerCoreState& attacker = battle.Battler(0);
    const BattlerCoreState& target = battle.Battler(1);
    EXPECT_EQ(target.state.stateId, TestContent::HitFront);
    EXPECT_EQ(target.state.hitStun, 24);
    EXPECT_EQ(target.knockbackPosition.value, (Float2{1.5f, 0}));
    EXPECT_EQ(target.hitCounter.value, 1);
    EXPECT_EQ(attacker.paused.ticks, 8);
    EXPECT_EQ(attacker.statistics.mainNormalHit, 1);

    battle.Run(8);
    EXPECT_EQ(target.state.currentTick, 0);
    EXPECT_EQ(attacker.state.currentTick, 8);
    battle.Run(1);
    EXPECT_EQ(target.state.currentTick, 1);
    EXPECT_EQ(attacker.state.currentTick, 9);
}

// Combos depend on this: hits are searched for in the order battler 0, battler 1, projectiles, up to the first one that
// is in hit pause.
TEST_F(HitTest, APausedBattlerEndsTheSearchForHits)
{
    Strike(1);
    battle.EditBattler(0, [](BattlerCoreState& battler) { battler.paused.ticks = 1; });
    battle.Edit([](BattleState& state) {
        ProjectileCoreState& bolt = state.coreState.projectiles.emplace_back();
        bolt.projectileState.currentTick = 10;
        bolt.position.value = state.coreState.battlers[1].position.value;
        bolt.direction.value = {1, 0};
    });
    battle.Run(1);
    EXPECT_TRUE(battle.model.TempState().hits.empty());

    Strike(0);
    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.paused.ticks = 1; });
    battle.Run(1);
    ASSERT_EQ(battle.model.TempState().hits.size(), 1u);
    EXPECT_EQ(battle.model.TempState().hits[0].ownerId, 0);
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
        Keyframes(TestContent::Idle)[0].hitImmunity = c.immunity;
        Strike(0);
        battle.Run(1);
        EXPECT_EQ(battle.Battler(1).health.value, 3000 - c.damage) << c.stateId;
        EXPECT_EQ(battle.Battler(1).state.stateId, c.stateId);
        EXPECT_EQ(battle.Battler(1).statistics.blockedHit, c.blocked);
        if (c.stateId == TestContent::Idle)
            EXPECT_EQ(battle.Battler(1).knockbackPosition.value, Float2{});
    }
}

TEST_F(HitTest, OnlyAKillingHitKills)
{
    const auto strikeAt = [&](int health, bool isKilling) {
        EffectOf(k_attacks).isKillingDamage = isKilling;
        battle.EditBattler(1, [&](BattlerCoreState& battler) {
            battler.health.value = health;
            battler.position.value.x = battle.Battler(0).position.value.x + 1.5f;
        });
        Strike(0);
        battle.Run(1);
    };
    strikeAt(30, false);
    EXPECT_FALSE(battle.Battler(1).health.isDead);
    EXPECT_EQ(battle.Battler(1).health.value, -20);
    strikeAt(50, true);
    EXPECT_TRUE(battle.Battler(1).health.isDead);
    EXPECT_EQ(battle.Battler(1).state.stateId, TestContent::KnockedOut);
    EXPECT_EQ(battle.Battler(1).paused.ticks, 0);
    EXPECT_EQ(battle.Core().gameResult, (GameResult{GameEndReason::KO, 0, {3000, 3000, 0}, {0, 0, 0}}));
    battle.Run(1);
    EXPECT_EQ(battle.Phase(), TickType::KOPause);
}

TEST_F(HitTest, ASecondaryHitIsntCounted)
{
    Keyframes(k_attacks)[1].hitDef->isSecondaryHit = true;
    Strike(0);
    battle.Run(1);
    EXPECT_EQ(battle.Battler(1).health.value, 2950);
    EXPECT_EQ(battle.Battler(0).statistics.mainNormalHit, 0);
}

TEST_F(HitTest, AComboIsCountedUntilTheStunIsOver)
{
    battle.Put(1, TestContent::Idle);
    battle.EditBattler(1, [](BattlerCoreState& battler) {
        battler.state.hitStun = 5;
        battler.hitCounter = {3, 100};
    });
    battle.Run(5);
    EXPECT_EQ(battle.Battler(1).hitCounter.totalDamage, 100);
    battle.Run(1);
    EXPECT_EQ(battle.Battler(1).hitCounter.totalDamage, 0);
}

TEST_F(HitTest, ADoubleKnockOutIsADraw)
{
    for (int id = 0; id < 2; ++id)
    {
        battle.EditBattler(id, [&](BattlerCoreState& battler) { battler.health.value = 40 - id; });
        Strike(id);
    }
    battle.Run(1);
    EXPECT_EQ(battle.Core().gameResult, (GameResult{GameEndReason::KO, -1, {0, 3011, 11}, {0, 3010, 10}}));
}

TEST(CheckBattleEndTest, OnATimeoutTheBattlerWithMoreHealthWins)
{
    for (const auto& [health0, health1, winner] : {std::tuple(100, 50, 0), {50, 100, 1}, {70, 70, -1}})
    {
        CoreState core;
        core.globalBattleState = GlobalBattleState(false, TickType::Normal, 0); // no time left
        core.battlers[0].health.value = health0;
        core.battlers[1].health.value = health1;
        CheckBattleEnd::Update(core);
        EXPECT_EQ(core.gameResult.winnerId, winner);
        EXPECT_EQ(core.gameResult.gameEndReason, GameEndReason::TimeOut);
    }
}

TEST_F(HitTest, TheCinematicHitOfASuperPutsItsTargetWhereTheNextCardWantsIt)
{
    battle.Edit([](BattleState& state) {
        state.coreState.globalBattleState.SetSuperActivationTickType(0);
        state.coreState.globalBattleState.ApplyNextTickType();
        state.coreState.globalBattleState.SetNextSuperTime();
        state.coreState.battlers[0].state = {TestContent::Linker, 0, 21};
        state.coreState.battlers[0].hitKnockbackTarget.value = 3;
    });
    battle.Run(1);
    ASSERT_EQ(battle.Phase(), TickType::SuperTime);
    const float way = battle.Battler(1).position.value.x - battle.Battler(0).position.value.x;
    EXPECT_FLOAT_EQ(way + battle.Battler(1).knockbackPosition.value.x, 3.5f); // next card's distance 3 + knockback 0.5
    EXPECT_EQ(battle.Battler(1).health.value, 2880);
}

TEST(TrainingTest, NobodyDiesAndEveryoneRefillsInNeutral)
{
    TestContent::Settings settings;
    settings.isTraining = true;
    TestBattle battle(settings);
    battle.StartFight(1.5f);
    battle.EditBattler(1, [](BattlerCoreState& battler) { battler.health.value = 10; });
    battle.Put(0, k_attacks, 7);
    battle.Put(1, TestContent::Blocked);
    battle.databases->stateDatabase.entries[TestContent::Blocked].keyframes[0].hitImmunity = {};
    battle.Run(1);
    EXPECT_EQ(battle.Battler(1).health.value, -40);
    battle.Run(100);
    EXPECT_EQ(battle.Phase(), TickType::Normal);
    EXPECT_EQ(battle.Battler(1).health.value, 3000);
    EXPECT_EQ(battle.Battler(1).stamina.value, 1800);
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
        {{{}, 0, 0, 2}, {0, -2}, true},      {{{}, 90, 0, 2}, {1, 0}, true}, // exactly at the cone's edge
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
    const Hit killing{.damage = 10, .isKillingDamage = true, .priority = 1, .targetId = 1, .koHitReactionSetId = 0};
    const Hit other{.damage = 10, .priority = 1, .targetId = 1, .koHitReactionSetId = 1};
    for (const bool isKillingFirst : {true, false})
    {
        CoreState core;
        core.battlers[1].health.value = 15;
        TempState temp;
        temp.hits = {isKillingFirst ? killing : other, isKillingFirst ? other : killing};
        HitHandler::Update(core, reactions, temp);
        EXPECT_EQ(core.battlers[1].health.value, -5);
        EXPECT_TRUE(core.battlers[1].health.isDead);
        EXPECT_EQ(core.battlers[1].state.stateId, isKillingFirst ? 7 : 8);
    }
}

TEST(HitReactionSetTest, TheFirstOfEquallyFittingDirectionsWins)
{
    const HitReactionSetData same{true, {{7, {0, 1}}, {8, {0, 1}}, {9, {0, -1}}}};
    EXPECT_EQ(same.GetHitReaction({0, 1}).hitReactionStateId, 7);
    EXPECT_EQ(same.GetHitReaction({0, -1}).hitReactionStateId, 9);
    const auto none = HitReactionSetData{true, {}}.GetHitReaction({0, 1});
    EXPECT_TRUE(none.alignWithHitDirection);
    EXPECT_EQ(none.hitReactionStateId, 0);
}

} // namespace
} // namespace ZUB
