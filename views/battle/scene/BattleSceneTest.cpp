#include "views/battle/scene/Loading.h"
#include "views/battle/scene/Score.h"

#include <gtest/gtest.h>

#include <cmath>

namespace ZUB
{
namespace
{

TEST(Loading, FollowsTheCountdown)
{
    struct Case
    {
        int frame;
        int percent;
    };
    for (const auto& [frame, percent] :
         std::initializer_list<Case>{{-1800, 0}, {-1200, 0}, {-750, 32}, {-300, 90}, {-150, 95}, {0, 100}, {20, 100}})
        EXPECT_EQ(std::lround(LoadingProgress(frame) * 100), percent) << frame;
}

TEST(Score, LaysRewardsOutInCentredRowsOfFour)
{
    EXPECT_EQ(RewardSlotPosition(0, 3).x, -250);
    EXPECT_EQ(RewardSlotPosition(0, 5).x, -375);
    EXPECT_EQ(RewardSlotPosition(4, 5).x, -375);
    EXPECT_EQ(RewardSlotPosition(4, 5).y, -450);
    EXPECT_EQ(SignedNumber(7) + SignedNumber(0) + SignedNumber(-12), "+70-12");
}

} // namespace
} // namespace ZUB
