#include "platform/base/Curve.h"

#include "platform/base/JsonReader.h"

#include <gtest/gtest.h>

namespace Platform
{
namespace
{

TEST(CurveTest, RunsThroughItsKeysWithoutOvershooting)
{
    const Curve curve({{0, 0}, {1, 1}, {2, 1}, {4, 0}});
    for (const auto& [time, value] :
         {std::pair(-1.0F, 0.0F), {0.0F, 0.0F}, {1.0F, 1.0F}, {1.5F, 1.0F}, {4.0F, 0.0F}, {9.0F, 0.0F}})
        EXPECT_FLOAT_EQ(curve.At(time), value) << time;
    for (float time = 0; time < 4; time += 0.05F)
        EXPECT_LE(curve.At(time), 1) << time;
    EXPECT_EQ(ReadJson<Curve>("0.5", "test").At(3), 0.5F);
    EXPECT_THROW(ReadJson<Curve>("[[1, 0], [1, 2]]", "test"), JsonError);
}

} // namespace
} // namespace Platform
