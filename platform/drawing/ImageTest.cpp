#include "platform/drawing/Image.h"

#include "platform/drawing/TestRender.h"
#include "platform/pictures/Atlas.h"

namespace Platform
{
namespace
{

const ColorBytes k_black{0, 0, 0, 255};
const ColorBytes k_white{255, 255, 255, 255};
const ColorBytes k_red{255, 0, 0, 255};
const ColorBytes k_green{0, 255, 0, 255};

// Makes an image from one letter per pixel, row by row from the top: red, green, white or "." for transparent.
Pixels Paint(int width, std::string_view letters)
{
    Pixels pixels{width, static_cast<int>(letters.size()) / width, {}};
    for (const char letter : letters)
    {
        const ColorBytes color = letter == 'r'   ? k_red
                                 : letter == 'g' ? k_green
                                 : letter == 'w' ? k_white
                                                 : ColorBytes{0, 0, 0, 0};
        pixels.rgba.insert(pixels.rgba.end(), {color.r, color.g, color.b, color.a});
    }
    return pixels;
}

struct ImageTest : TestRender
{
    Image& Add(const Place& place, std::shared_ptr<const Sprite> sprite, Image::Kind kind)
    {
        Image& image = AddImage(canvas, place);
        image.SetSprite(std::move(sprite));
        image.SetKind(kind);
        return image;
    }
};

TEST_F(ImageTest, SpritesKeepTheirPixels)
{
    Add(At({0, 0}, 2, 3), Atlas::Shared().Add(Paint(2, "rg.wgr")), Image::Kind::Simple);
    Draw();
    EXPECT_EQ(Pixel(0, 2), k_red);
    EXPECT_EQ(Pixel(1, 2), k_green);
    EXPECT_EQ(Pixel(0, 1), k_black);
    EXPECT_EQ(Pixel(1, 1), k_white);
    EXPECT_EQ(Pixel(0, 0), k_green);
    EXPECT_EQ(Pixel(1, 0), k_red);
}

// The transparent pixels around a sprite are black; they must not darken its rim.
TEST_F(ImageTest, StretchedSpritesHaveNoDarkRim)
{
    AddImage(canvas, Fill());
    Add(At({0, 0}, 60, 60), Atlas::Shared().Add(Paint(4, ".....ww..ww.....")), Image::Kind::Simple);
    Draw();
    for (int x = 0; x < 60; ++x)
        ASSERT_EQ(Pixel(x, 30), k_white) << x;
}

TEST_F(ImageTest, NineSliceBordersKeepTheirSizeOrShrinkTogether)
{
    constexpr std::string_view k_edge = "rrggrrrrggrr";
    constexpr std::string_view k_middle = "ggwwggggwwgg";
    const auto sprite = Atlas::Shared().Add(
        Paint(6, std::string(k_edge).append(k_middle).append(k_edge)), {2, 2, 2, 2}, 20); // a pixel is five units
    Add(At({0, 0}, 60, 40), sprite, Image::Kind::Sliced);
    Add(At({1, 0}, 10, 40), sprite, Image::Kind::Sliced).SetFillsCentre(false);
    Draw();
    EXPECT_EQ(Pixel(4, 4), k_red);
    EXPECT_EQ(Pixel(4, 20), k_green);
    EXPECT_EQ(Pixel(30, 4), k_green);
    EXPECT_EQ(Pixel(30, 20), k_white);
    EXPECT_EQ(Pixel(56, 36), k_red);
    EXPECT_EQ(Pixel(191, 4), k_red);
    EXPECT_EQ(Pixel(199, 4), k_red);
    EXPECT_EQ(Pixel(191, 20), k_green);
}

TEST_F(ImageTest, TilesRepeatAndAreCutAtTheEnd)
{
    const auto sprite = Atlas::Shared().Add(Paint(2, "rg"));
    Add(At({0, 0}, 5, 1), sprite, Image::Kind::Tiled);
    Draw();
    for (int x = 0; x < 6; ++x)
        EXPECT_EQ(Pixel(x, 0), x == 5 ? k_black : x % 2 ? k_green : k_red) << x;

    // However small the tiles are, the mesh stays within bounds.
    Add(Fill(), sprite, Image::Kind::Tiled).SetPixelsPerUnitFactor(100);
    Draw();
    EXPECT_LT(renderer.LastFrame().vertices, 70'000);
    EXPECT_NE(Pixel(150, 80), k_black);
}

TEST_F(ImageTest, FillsShowTheirPart)
{
    using Fill = Image::Fill;
    struct Case
    {
        Fill fill;
        int origin;
        bool isClockwise;
        float amount;
        std::string_view shown; // 4 x 4 sampled pixels, from the top row
    };
    const Case cases[] = {
        {Fill::Horizontal, 0, true, 0.5F, "##..##..##..##.."},   {Fill::Horizontal, 1, true, 0.25F, "...#...#...#...#"},
        {Fill::Vertical, 0, true, 0.25F, "............####"},    {Fill::Vertical, 1, true, 0.5F, "########........"},
        {Fill::Radial90, 0, true, 0.4F, "###.##..#......."},     {Fill::Radial90, 0, false, 0.4F, ".......#..##.###"},
        {Fill::Radial90, 2, true, 0.4F, ".......#..##.###"},     {Fill::Radial180, 0, true, 0.5F, "##..##..##..##.."},
        {Fill::Radial180, 1, true, 0.5F, "########........"},    {Fill::Radial360, 2, true, 0.25F, "..##..##........"},
        {Fill::Radial360, 2, true, 0.75F, "..##..##########"},   {Fill::Radial360, 2, false, 0.75F, "##..##..########"},
        {Fill::Radial360, 0, true, 0.25F, "........##..##.."},   {Fill::Radial360, 1, true, 0.25F, "..........##..##"},
        {Fill::Radial360, 3, false, 0.5F, "........########"},   {Fill::Radial360, 0, true, 1, "################"},
        {Fill::Radial360, 0, true, 0.0005F, "................"},
    };
    Image& image = AddImage(canvas, At({0, 0}, 80, 80));
    image.SetKind(Image::Kind::Filled);
    for (const Case& c : cases)
    {
        image.SetFill(c.fill, c.origin, c.isClockwise);
        image.SetFillAmount(c.amount);
        Draw();
        std::string shown;
        for (int row = 3; row >= 0; --row)
            for (int column = 0; column < 4; ++column)
                shown += Pixel(column * 20 + 10, row * 20 + 10) == k_white ? '#' : '.';
        EXPECT_EQ(shown, c.shown) << static_cast<int>(c.fill) << " from " << c.origin << ", " << c.amount;
    }
}

TEST_F(ImageTest, KeepsItsAspectAroundItsPivot)
{
    Image& image = Add(At({0, 0}, 80, 40), Atlas::Shared().Add(Paint(1, "w")), Image::Kind::Simple);
    image.SetKeepsAspect(true);
    Draw();
    EXPECT_EQ(Pixel(20, 20), k_white);
    EXPECT_EQ(Pixel(60, 20), k_black);
}

TEST_F(ImageTest, AsksTheLayoutForItsSprite)
{
    Image& image = Add(Fill(), Atlas::Shared().Add(Paint(2, "rgrgrg"), {1, 0, 0, 1}, 50), Image::Kind::Simple);
    EXPECT_EQ(image.LayoutWidth().preferred, 4);
    EXPECT_EQ(image.LayoutHeight().preferred, 6);
    image.SetKind(Image::Kind::Sliced);
    EXPECT_EQ(image.LayoutWidth().preferred, 2);
}

TEST_F(ImageTest, LargeImagesAreDrawnFromATextureOfTheirOwn)
{
    Pixels large{1500, 2, {}};
    large.rgba.resize(1500 * 2 * 4, 255);
    const auto sprite = Atlas::Shared().Add(large);
    EXPECT_NE(sprite->texture, Atlas::Shared().GetTexture());
    Add(At({0, 0}, 1500, 2), sprite, Image::Kind::Simple);
    Draw();
    EXPECT_EQ(Pixel(0, 0), k_white);
    EXPECT_EQ(Pixel(199, 1), k_white);
}

} // namespace
} // namespace Platform
