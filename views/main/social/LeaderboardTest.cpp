#include "views/main/social/Leaderboard.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(Leaderboard, PinsOnesOwnRowWhileItIsOutOfSight)
{
    const int atFirst = LastVisibleRow(1000, 0);
    EXPECT_FALSE(ShowsPinnedRow(8, 20, atFirst));
    EXPECT_TRUE(ShowsPinnedRow(9, 20, atFirst));
    EXPECT_FALSE(ShowsPinnedRow(9, 20, LastVisibleRow(1000, 120)));
    EXPECT_TRUE(ShowsPinnedRow(41, 20, 20)) << "not in the list";
    EXPECT_TRUE(ShowsPinnedRow(-1, 20, 20)) << "not known yet";
}

} // namespace
} // namespace ZUB
