#include "simulation/LevelScaling.h"

#include <gtest/gtest.h>

#include <climits>

namespace ZUB
{
namespace
{

TEST(LevelScalingTest, GrowsByATenthWithHalvesToTheEvenNeighbour)
{
    const struct
    {
        int base, level, scaled;
    } cases[] = {
        {3000, 0, 3000}, {3000, 1, 3300}, {3000, 2, 3630}, {3000, 10, 7781}, {100, 2, 121},
        {5, 1, 6},       {15, 1, 16},     {25, 1, 28},     {-5, 1, -6},      {0, 7, 0},
    };
    for (const auto& c : cases)
        EXPECT_EQ(LevelScaling::Calculate(c.base, c.level), c.scaled) << c.base << " at level " << c.level;
    EXPECT_EQ(LevelScaling::CalculateUpgrade(3000, 1), 330);
}

// Levels can come from other clients, so any value must work.
TEST(LevelScalingTest, AnyLevelHasAnAnswer)
{
    EXPECT_EQ(LevelScaling::Calculate(INT_MIN, -232), -1);
    EXPECT_EQ(LevelScaling::Calculate(INT_MIN, -233), 0);
    EXPECT_EQ(LevelScaling::Calculate(INT_MAX, INT_MIN), 0);
    EXPECT_GT(LevelScaling::Calculate(1, 225), 2000000000);
    for (const int level : {226, 931, INT_MAX})
    {
        EXPECT_EQ(LevelScaling::Calculate(1, level), INT_MIN);
        EXPECT_EQ(LevelScaling::Calculate(-1, level), INT_MIN);
        EXPECT_EQ(LevelScaling::Calculate(0, level), 0);
    }
    EXPECT_EQ(LevelScaling::Calculate(INT_MAX, 0), INT_MIN); // as a float it rounds up to 2^31, which overflows
}

} // namespace
} // namespace ZUB
