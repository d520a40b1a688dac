#include "battle/content/AuthoredHits.h"

#include "battle/content/TestContent.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

class AuthoredHitsTest : public testing::Test
{
protected:
    template <typename T>
    int Id(const T& content) const
    {
        return _ids.GetIndexOf(&content);
    }

    TestIds _ids;
    TestHitParts _parts;
    NormalHitDefData _normal{{&_parts.type, &_parts.level, &_parts.impact}};
    TriggerHitDefData _trigger{{&_parts.type, &_parts.level, &_parts.impact}};
    CinematicHitDefData _cinematic{{&_parts.cinematicType, &_parts.level, &_parts.impact}};
};

TEST_F(AuthoredHitsTest, NormalHitTakesItsNumbersFromLevelTypeAndImpact)
{
    const auto effect = ComposeHit(_normal, _ids);

    EXPECT_EQ(effect.EffectOnHit.Damage, 75);
    EXPECT_EQ(effect.EffectOnHit.Priority, 5);
    EXPECT_EQ(effect.EffectOnHit.HitPause, 8);
    EXPECT_EQ(effect.EffectOnHit.HitStun, 30);
    EXPECT_TRUE(effect.EffectOnHit.IsKillingDamage);
    EXPECT_EQ(effect.EffectOnHit.Knockback.offset, (Float2{0, 2}));
    EXPECT_EQ(effect.EffectOnHit.HitId, Id(_parts.hit));
    EXPECT_EQ(effect.EffectOnHit.HitReactionSetId, Id(_parts.stagger));

    EXPECT_EQ(effect.EffectOnJuggle.Knockback.offset, (Float2{0, 6}));
    EXPECT_EQ(effect.EffectOnJuggle.HitReactionSetId, Id(_parts.fall));
    EXPECT_EQ(effect.OverrideOnKO.Knockback.offset, (Float2{0, 6}));
    EXPECT_EQ(effect.OverrideOnKO.HitReactionSetId, Id(_parts.fall));

    EXPECT_EQ(effect.EffectOnBlock.Damage, 11);
    EXPECT_EQ(effect.EffectOnBlock.HitId, Id(_parts.blocked));
    EXPECT_EQ(effect.EffectOnBlock.HitReactionSetId, Id(_parts.block));
}

TEST_F(AuthoredHitsTest, OptionsOfANormalHit)
{
    auto move = _normal;
    move.isMoveHit = true;
    EXPECT_EQ(ComposeHit(move, _ids).EffectOnHit.Damage, 37);
    EXPECT_EQ(ComposeHit(move, _ids).EffectOnJuggle.Damage, 37);
    EXPECT_EQ(ComposeHit(move, _ids).EffectOnBlock.Damage, 5);

    auto knockDown = _normal;
    knockDown.forceKD = true;
    EXPECT_EQ(ComposeHit(knockDown, _ids).EffectOnHit.HitReactionSetId, Id(_parts.fall));
    EXPECT_EQ(ComposeHit(knockDown, _ids).EffectOnHit.Knockback.offset, (Float2{0, 6}));

    auto heavy = _normal;
    heavy.hitStunOverride = 12;
    EXPECT_EQ(ComposeHit(heavy, _ids).EffectOnHit.HitPause, 12);
    EXPECT_EQ(ComposeHit(heavy, _ids).EffectOnHit.HitStun, 30);
    EXPECT_EQ(ComposeHit(heavy, _ids).EffectOnBlock.HitPause, 4);
}

TEST_F(AuthoredHitsTest, TriggerHurtsOnlyWhoBlocksIt)
{
    const auto effect = ComposeHit(_trigger, _ids);
    EXPECT_TRUE(effect.EffectOnHit.IsCinematicSequenceStarter);
    EXPECT_EQ(effect.EffectOnHit.Priority, 100);
    EXPECT_EQ(effect.EffectOnHit.Damage, 0);
    EXPECT_EQ(effect.EffectOnHit.HitPause, 0);
    EXPECT_FALSE(effect.EffectOnBlock.IsCinematicSequenceStarter);
    EXPECT_EQ(effect.EffectOnBlock.Priority, 0);
    EXPECT_EQ(effect.EffectOnBlock.Damage, 11);
    EXPECT_EQ(effect.EffectOnBlock.HitPause, 0);

    _trigger.isUnblockable = true;
    const auto unblockable = ComposeHit(_trigger, _ids);
    EXPECT_TRUE(unblockable.EffectOnBlock.IsCinematicSequenceStarter);
    EXPECT_EQ(unblockable.EffectOnBlock.Priority, 100);
    EXPECT_EQ(unblockable.EffectOnBlock.Damage, 0);
}

TEST_F(AuthoredHitsTest, CinematicHitNeverKills)
{
    auto effect = ComposeHit(_cinematic, _ids);
    EXPECT_FALSE(effect.EffectOnHit.IsKillingDamage);
    EXPECT_EQ(effect.EffectOnHit.Damage, 75);
    EXPECT_EQ(effect.EffectOnHit.Knockback.offset, (Float2{0, 2}));
    EXPECT_EQ(effect.EffectOnHit.HitReactionSetId, Id(_parts.cinematic));
    EXPECT_EQ(effect.EffectOnBlock.HitReactionSetId, -1);
    EXPECT_EQ(effect.EffectOnBlock.HitId, -1);

    _cinematic.knockbackOverride = 0;
    effect = ComposeHit(_cinematic, _ids);
    EXPECT_EQ(effect.EffectOnHit.Knockback.offset, (Float2{0, 0}));
}

} // namespace
} // namespace ZUB
