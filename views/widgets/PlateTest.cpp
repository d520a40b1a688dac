#include "views/widgets/Plate.h"

#include "platform/scene/TestScene.h"
#include "views/widgets/Polygon.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using namespace Platform;

TEST(PolygonTest, ACutThroughCornersDoublesNone)
{
    const Polygon square{{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    EXPECT_EQ(Cut(square, HalfPlane::At({0, 0}, {1, -1})), (Polygon{{0, 0}, {1, 1}, {1, 0}}));
}

TEST_F(TestScene, ABarAtZeroIsNotDrawn)
{
    auto& bar = Object("Bar").Add<Plate>();
    bar.SetStyle({.fill = Color{1, 1, 1, 1}, .lean = k_lean});
    EXPECT_TRUE(bar.MeshFor({{{0, 0}, {0, 40}}, 1, 100}, 1).vertices.empty());
    EXPECT_FALSE(bar.MeshFor({{{0, 0}, {20, 40}}, 1, 100}, 1).vertices.empty());
}

} // namespace
} // namespace ZUB
