#include "battle/content/Keyframes.h"

#include "battle/content/AttackStates.h"
#include "battle/content/CinematicStates.h"
#include "battle/content/HitStates.h"
#include "battle/content/SuperStates.h"
#include "battle/content/TestContent.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using testing::ElementsAre;

class KeyframesTest : public testing::Test
{
protected:
    static std::vector<int> Ticks(const auto& data, auto predicate)
    {
        std::vector<int> ticks;
        for (const auto& keyframe : data.keyframes)
            if (predicate(keyframe))
                ticks.push_back(keyframe.tick);
        return ticks;
    }
    static std::vector<int> Ticks(const auto& data)
    {
        return Ticks(data, [](const auto&) { return true; });
    }
    static bool Hits(const auto& keyframe) { return keyframe.hitDef.has_value(); }

    // The keyframe that applies at a tick.
    static const StateKeyframe& At(const StateData& data, int tick)
    {
        const auto* current = &data.keyframes.front();
        for (const auto& keyframe : data.keyframes)
            if (keyframe.tick <= tick)
                current = &keyframe;
        return *current;
    }

    template <typename Move>
    Move WithHit() const
    {
        Move move;
        move.mainHitDef = {{&_parts.type, &_parts.level, &_parts.impact}};
        return move;
    }

    TestIds _ids;
    TestHitParts _parts;
};

TEST_F(KeyframesTest, SpecialStrikeWithArmour)
{
    auto strike = WithHit<SpecialStrikeState>();
    strike.offsetKeyframes = {{0, {0, 0}}, {20, {0, 1}}};
    strike.superArmorUntilTick = 10;
    const auto data = CreateStateData(strike, _ids);

    EXPECT_THAT(Ticks(data), ElementsAre(0, 11, 20, 21, 40, 60));
    EXPECT_THAT(Ticks(data, Hits<StateKeyframe>), ElementsAre(20));
    EXPECT_THAT(Ticks(data, [](const auto& each) { return each.hitImmunity.isSuperArmor; }), ElementsAre(0));
    EXPECT_EQ(At(data, 39).cancellableInto.actionType, ActionType::None);
    EXPECT_EQ(At(data, 40).cancellableInto.actionType, ActionType::SuperActivation);
    EXPECT_EQ(At(data, 60).cancellableInto.actionType, ActionType::All);
    for (const auto& keyframe : data.keyframes)
    {
        EXPECT_EQ(keyframe.position, (Float2{0, 0.05F}));
        EXPECT_EQ(keyframe.targeting, Targeting::TurnToTarget);
    }

    strike.superArmorUntilTick = 0;
    strike.isGuarding = true;
    EXPECT_FALSE(CreateStateData(strike, _ids).keyframes.front().hitImmunity.isGuarding) << "it goes with the armour";
}

TEST_F(KeyframesTest, MovesBetweenOffsetsAndOnAfterTheLast)
{
    auto strike = WithHit<NormalStrikeState>();
    strike.offsetKeyframes = {{0, {0, 0}}, {10, {0, 2}}, {30, {0, 3}}};
    const auto data = CreateStateData(strike, _ids);
    EXPECT_EQ(At(data, 9).position, (Float2{0, 0.2F}));
    EXPECT_EQ(At(data, 10).position, (Float2{0, 0.05F}));
    EXPECT_EQ(At(data, 1000).position, (Float2{0, 0.05F}));
}

TEST_F(KeyframesTest, HitsLastOneTick)
{
    auto strike = WithHit<SuperStrikeState>();
    const NormalHitDefData blow{{&_parts.type, &_parts.level, &_parts.impact}};
    strike.secondaryHits = {{5, {}, blow}, {69, {}, blow}};
    const auto data = CreateStateData(strike, _ids);
    EXPECT_THAT(Ticks(data, Hits<StateKeyframe>), ElementsAre(5, 69, 70));
    EXPECT_TRUE(At(data, 69).hitDef->isSecondaryHit);
    EXPECT_FALSE(At(data, 70).hitDef->isSecondaryHit);
    EXPECT_EQ(data.superDuration, 60);
    EXPECT_EQ(data.staminaRechargeModifier, -1);
}

TEST_F(KeyframesTest, SpawnsAFan)
{
    NormalProjectileState arrow;
    arrow.SetId("arrow");
    SpecialSpawnerState spawner;
    spawner.projectileState = &arrow;
    spawner.extraProjectilesAngles = {-30, 30};
    const auto data = CreateStateData(spawner, _ids);

    EXPECT_THAT(Ticks(data, [](const auto& each) { return !each.projectiles.empty(); }), ElementsAre(20));
    const auto& fan = At(data, 20).projectiles;
    ASSERT_EQ(fan.size(), 3U);
    EXPECT_EQ(fan[0].direction, (Float2{0, 1}));
    EXPECT_EQ(fan[1].direction, (Float2{-0.5F, 0.86602539F}));
    EXPECT_EQ(fan[2].direction, (Float2{0.5F, 0.86602539F}));
    for (int i = 0; i < 3; i++)
    {
        EXPECT_EQ(fan[i].id, i);
        EXPECT_EQ(fan[i].projectileInitialStateId, _ids.GetIndexOf<ProjectileState>(&arrow));
    }
}

TEST_F(KeyframesTest, ProjectileHitsFromItsTickOn)
{
    auto arrow = WithHit<NormalProjectileState>();
    EXPECT_THAT(Ticks(CreateProjectileStateData(arrow, _ids), Hits<ProjectileStateKeyframe>), ElementsAre(0));
    arrow.mainHitTick = 8;
    const auto data = CreateProjectileStateData(arrow, _ids);
    EXPECT_THAT(Ticks(data), ElementsAre(0, 8));
    EXPECT_THAT(Ticks(data, Hits<ProjectileStateKeyframe>), ElementsAre(8));
}

TEST_F(KeyframesTest, LinkerCarriesItsTargetAlong)
{
    CinematicLinkerState linker;
    linker.mainHitDef = {{&_parts.cinematicType, &_parts.level, &_parts.impact}, {}, 5.0F};
    linker.offsetKeyframes = {{0, {0, 0}}, {70, {0, 1}}, {90, {0, 3}}};
    linker.forcedDistance = 1.5F;
    const auto data = CreateStateData(linker, _ids);

    const auto& knockback = At(data, 70).hitDef->hitBoxEffect.effectOnHit.knockback;
    EXPECT_EQ(knockback.type, KnockbackData::Type::TargetNextInSequence);
    EXPECT_EQ(knockback.offset, (Float2{0, 2}));
    EXPECT_THAT(Ticks(data, [](const auto& each) { return each.bindTarget.has_value(); }), ElementsAre(1));
    EXPECT_EQ(At(data, 1).bindTarget->offset, (Float2{0, 1.5F}));
    EXPECT_EQ(At(data, 90).cancellableInto.actionType, ActionType::Cinematic);
}

TEST_F(KeyframesTest, KnockdownJugglesThenIsImmuneThenGetsUp)
{
    GetUpState getUp;
    getUp.SetId("getUp");
    KnockdownState fall;
    fall.getUpState = &getUp;
    const auto data = CreateStateData(fall, _ids);
    EXPECT_TRUE(At(data, 40).hitImmunity.isJuggling);
    EXPECT_FALSE(At(data, 41).hitImmunity.isJuggling);
    EXPECT_TRUE(At(data, 41).hitImmunity.isImmune);
    EXPECT_EQ(At(data, 59).nextState.stateId, -1);
    EXPECT_EQ(At(data, 60).nextState.stateId, _ids.GetIndexOf<State>(&getUp));
}

TEST_F(KeyframesTest, ChaseStandsBeforeItRuns)
{
    NormalChaseState dash;
    dash.movementStartTick = 12;
    dash.movementPerTick = 0.25F;
    const auto data = CreateStateData(dash, _ids);
    EXPECT_EQ(At(data, 11).position, (Float2{0, 0}));
    EXPECT_EQ(At(data, 12).position, (Float2{0, 0.25F}));

    dash.movementStartTick = 0;
    EXPECT_EQ(At(CreateStateData(dash, _ids), 0).position, (Float2{0, 0.25F}));
}

TEST_F(KeyframesTest, StateWithoutTracksHasOneKeyframe)
{
    const auto data = CreateStateData(CinematicStunState(), _ids);
    ASSERT_EQ(data.keyframes.size(), 1U);
    EXPECT_EQ(data.keyframes[0].cancellableInto.actionType, ActionType::None);
    EXPECT_EQ(data.keyframes[0].nextState.stateId, -1);
}

} // namespace
} // namespace ZUB
