#include "platform/render/RenderTest.h"

namespace Platform
{
namespace
{

const ColorBytes k_black{0, 0, 0, 255};
const ColorBytes k_red{255, 0, 0, 255};

TEST_F(RenderTest, PlainImagesFillTheirRectangles)
{
    AddImage(canvas, At({0, 0}, 50, 20), {1, 0, 0, 1});
    Draw();
    EXPECT_EQ(Pixel(0, 0), k_red);
    EXPECT_EQ(Pixel(49, 19), k_red);
    EXPECT_EQ(Pixel(50, 19), k_black);
    EXPECT_EQ(Pixel(49, 20), k_black);
}

} // namespace
} // namespace Platform
