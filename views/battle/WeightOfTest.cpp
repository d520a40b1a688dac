#include "views/battle/WeightOf.h"

#include "battle/content/BattleContent.h"
#include "battle/content/HitDefParts.h"
#include "simulation/BattleModel.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// The levels of the game's blows, and what each should feel like.
TEST(WeightOfTest, FollowsFromTheBlowsLevel)
{
    using enum BlowWeight;
    struct Case
    {
        const char* level;
        BlowWeight landed;
        BlowWeight blocked;
    };
    const auto content = OpenBattleContent();
    for (const auto& [level, landed, blocked] : std::initializer_list<Case>{
             {"Tap", Light, Light},
             {"Light", Light, Light},
             {"Tackle", Solid, Light},
             {"Medium", Solid, Light},
             {"Solid", Solid, Solid},
             {"Heavy", Heavy, Solid},
             {"Crushing", Heavy, Heavy},
             {"Titanic", Heavy, Heavy}})
    {
        const auto data = LoadBattleContent<HitDefLevel>(*content, level);
        EXPECT_EQ(WeightOf({.hitPause = data->onHit.pause}, {}), landed) << level;
        EXPECT_EQ(WeightOf({.hitPause = data->onBlock.pause}, {}), blocked) << level;
    }

    CoreState state;
    state.battlers[1].health.isDead = true;
    EXPECT_EQ(WeightOf({.hitPause = 3, .targetId = 1}, state), Heavy);
}

TEST(WeightOfTest, ShotsComeFromAfar_BladesDoNot)
{
    CoreState state;
    state.battlers[1].position.value = {0, 2};
    EXPECT_FALSE(IsFromAfar({.ownerId = 0, .targetId = 1}, state));
    state.battlers[1].position.value = {0, 4};
    EXPECT_TRUE(IsFromAfar({.ownerId = 0, .targetId = 1}, state));
}

} // namespace
} // namespace ZUB
