#include "views/battle/arena/Gathering.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(GatheringTest, ComesAlongInItsOwnTime)
{
    Gathering gathering;
    EXPECT_EQ(gathering.Follow({3, 0, 0}, 10).x, 3);
    EXPECT_EQ(gathering.Follow({3.9F, 0, 0}, 11).x, 3) << "a step or two";
    const float atOnce = gathering.Follow({7, 0, 0}, 12).x;
    EXPECT_LT(atOnce, 3.2F) << "a dash brings fighters nearer to them";
    EXPECT_NEAR(gathering.Follow({7, 0, 0}, 600).x, 6, 0.1F);

    // However fast and far the fighters run, they never reach the crowd.
    for (int tick = 601; tick < 700; ++tick)
    {
        const float fight = 7 + static_cast<float>(tick - 600);
        EXPECT_LE(fight - gathering.Follow({fight, 0, 0}, static_cast<float>(tick)).x, 5.01F);
    }
    EXPECT_EQ(gathering.Follow({}, 0).x, 0) << "another battle";
}

} // namespace
} // namespace ZUB
