#include "simulation/Trigonometry.h"

#include <gtest/gtest.h>

#include <cmath>

namespace ZUB
{
namespace
{

TEST(TrigonometryTest, IsCorrectlyRoundedOnEveryTenthOfADegree)
{
    for (int tenths = -3600; tenths <= 3600; ++tenths)
    {
        const float degrees = static_cast<float>(tenths) / 10;
        const long double radians = degrees * 0.017453292f;
        EXPECT_EQ(SineOfDegrees(degrees), static_cast<float>(std::sin(radians))) << degrees;
        EXPECT_EQ(CosineOfDegrees(degrees), static_cast<float>(std::cos(radians))) << degrees;
    }
}

TEST(TrigonometryTest, AQuarterTurnIsSlightlyMoreThanSquare) { EXPECT_EQ(CosineOfDegrees(90), -4.371139e-08f); }

TEST(TrigonometryTest, AnyAngleHasAnAnswer)
{
    for (const float degrees : {7200.0f, -1e30f, 3e38f, INFINITY, NAN})
    {
        EXPECT_LE(std::abs(SineOfDegrees(degrees)), 1.0f) << degrees;
        EXPECT_LE(std::abs(CosineOfDegrees(degrees)), 1.0f) << degrees;
    }
}

} // namespace
} // namespace ZUB
