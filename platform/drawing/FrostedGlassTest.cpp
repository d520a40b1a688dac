#include "platform/drawing/FrostedGlass.h"

#include "platform/drawing/TestRender.h"

namespace Platform
{
namespace
{

using FrostedGlassTest = TestRender;

TEST_F(FrostedGlassTest, ShowsWhatWasThereBeforeItAppeared)
{
    Image& left = AddImage(canvas, Left(100), {1, 0, 0, 1});
    AddImage(canvas, Right(100), {0, 0, 1, 1});
    AddImage(canvas, Centre(2, 100), {1, 1, 1, 1});
    Draw();

    left.SetColor({0, 1, 0, 1});
    auto& glass = canvas.AddChild("Glass", Fill()).Add<FrostedGlass>();
    AddImage(glass, At({0, 1}, 10, 10));
    Draw();
    EXPECT_EQ(Pixel(2, 50), ColorBytes(255, 0, 0, 255));
    EXPECT_EQ(Pixel(197, 50), ColorBytes(0, 0, 255, 255));
    for (const int x : {90, 100, 110})
    {
        EXPECT_NEAR(Pixel(x, 50).r, 140 - 5 * (x - 100), 40) << x;
        EXPECT_NEAR(Pixel(x, 50).g, 20, 20) << "the white line is all but gone";
    }

    glass.SetColor({0.5F, 0.5F, 0.5F, 1});
    Draw();
    EXPECT_EQ(Pixel(2, 50), ColorBytes(128, 0, 0, 255));
}

} // namespace
} // namespace Platform
