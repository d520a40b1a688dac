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

    EXPECT_EQ(effect.effectOnHit.damage, 75);
    EXPECT_EQ(effect.effectOnHit.priority, 5);
    EXPECT_EQ(effect.effectOnHit.hitPause, 8);
    EXPECT_EQ(effect.effectOnHit.hitStun, 30);
    EXPECT_TRUE(effect.effectOnHit.isKillingDamage);
    EXPECT_EQ(effect.effectOnHit.knockback.offset, (Float2{0, 2}));
    EXPECT_EQ(effect.effectOnHit.hitId, Id(_parts.hit));
    EXPECT_EQ(effect.effectOnHit.hitReactionSetId, Id(_parts.stagger));

    EXPECT_EQ(effect.effectOnJuggle.knockback.offset, (Float2{0, 6}));
    EXPECT_EQ(effect.effectOnJuggle.hitReactionSetId, Id(_parts.fall));
    EXPECT_EQ(effect.overrideOnKo.knockback.offset, (Float2{0, 6}));
    EXPECT_EQ(effect.overrideOnKo.hitReactionSetId, Id(_parts.fall));

    EXPECT_EQ(effect.effectOnBlock.damage, 11);
    EXPECT_EQ(effect.effectOnBlock.hitId, Id(_parts.blocked));
    EXPECT_EQ(effect.effectOnBlock.hitReactionSetId, Id(_parts.block));
}

TEST_F(AuthoredHitsTest, OptionsOfANormalHit)
{
    auto move = _normal;
    move.isMoveHit = true;
    EXPECT_EQ(ComposeHit(move, _ids).effectOnHit.damage, 37);
    EXPECT_EQ(ComposeHit(move, _ids).effectOnJuggle.damage, 37);
    EXPECT_EQ(ComposeHit(move, _ids).effectOnBlock.damage, 5);

    auto knockDown = _normal;
    knockDown.forceKD = true;
    EXPECT_EQ(ComposeHit(knockDown, _ids).effectOnHit.hitReactionSetId, Id(_parts.fall));
    EXPECT_EQ(ComposeHit(knockDown, _ids).effectOnHit.knockback.offset, (Float2{0, 6}));

    auto heavy = _normal;
    heavy.hitStunOverride = 12;
    EXPECT_EQ(ComposeHit(heavy, _ids).effectOnHit.hitPause, 12);
    EXPECT_EQ(ComposeHit(heavy, _ids).effectOnHit.hitStun, 30);
    EXPECT_EQ(ComposeHit(heavy, _ids).effectOnBlock.hitPause, 4);
}

TEST_F(AuthoredHitsTest, TriggerHurtsOnlyWhoBlocksIt)
{
    const auto effect = ComposeHit(_trigger, _ids);
    EXPECT_TRUE(effect.effectOnHit.isCinematicSequenceStarter);
    EXPECT_EQ(effect.effectOnHit.priority, 100);
    EXPECT_EQ(effect.effectOnHit.damage, 0);
    EXPECT_EQ(effect.effectOnHit.hitPause, 0);
    EXPECT_FALSE(effect.effectOnBlock.isCinematicSequenceStarter);
    EXPECT_EQ(effect.effectOnBlock.priority, 0);
    EXPECT_EQ(effect.effectOnBlock.damage, 11);
    EXPECT_EQ(effect.effectOnBlock.hitPause, 0);

    _trigger.isUnblockable = true;
    const auto unblockable = ComposeHit(_trigger, _ids);
    EXPECT_TRUE(unblockable.effectOnBlock.isCinematicSequenceStarter);
    EXPECT_EQ(unblockable.effectOnBlock.priority, 100);
    EXPECT_EQ(unblockable.effectOnBlock.damage, 0);
}

TEST_F(AuthoredHitsTest, CinematicHitNeverKills)
{
    auto effect = ComposeHit(_cinematic, _ids);
    EXPECT_FALSE(effect.effectOnHit.isKillingDamage);
    EXPECT_EQ(effect.effectOnHit.damage, 75);
    EXPECT_EQ(effect.effectOnHit.knockback.offset, (Float2{0, 2}));
    EXPECT_EQ(effect.effectOnHit.hitReactionSetId, Id(_parts.cinematic));
    EXPECT_EQ(effect.effectOnBlock.hitReactionSetId, -1);
    EXPECT_EQ(effect.effectOnBlock.hitId, -1);

    _cinematic.knockbackOverride = 0;
    effect = ComposeHit(_cinematic, _ids);
    EXPECT_EQ(effect.effectOnHit.knockback.offset, (Float2{0, 0}));
}

} // namespace
} // namespace ZUB
