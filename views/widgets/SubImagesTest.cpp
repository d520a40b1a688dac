#include "platform/base/LogCapture.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/TestScene.h"
#include "views/widgets/PaddedImage.h"
#include "views/widgets/SimpleSubImage.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;

// A sprite of 100 x 100 pixels, in a texture of 200 x 200.
std::shared_ptr<Sprite> TestSprite()
{
    auto sprite = std::make_shared<Sprite>();
    sprite->texture = Texture::FromPixels({200, 200, std::vector<std::uint8_t>(std::size_t{4} * 200 * 200)});
    sprite->rect = {{50, 50}, {150, 150}};
    sprite->size = {100, 100};
    return sprite;
}

template <typename T>
struct SubImageTest : TestScene
{
    // A quad that the image draws: its position in units, and its part of the texture in pixels.
    struct Drawn
    {
        Rect rect;
        Rect texels;
    };
    std::vector<Drawn> Draw(const Rect& rect)
    {
        std::vector<Drawn> quads;
        const Mesh& mesh = image.MeshFor({rect, 1, 100}, 1);
        for (std::size_t i = 0; i < mesh.vertices.size(); i += 4)
        {
            const Vertex& first = mesh.vertices[i];
            const Vertex& last = mesh.vertices[i + 2];
            const auto texel = [](const Vertex& vertex) {
                return Vector2{vertex.channels[0].x, vertex.channels[0].y} * 200;
            };
            quads.push_back({{first.position.XY(), last.position.XY()}, {texel(first), texel(last)}});
        }
        return quads;
    }
    static void ExpectNear(const Rect& actual, const Rect& expected)
    {
        EXPECT_NEAR(actual.min.x, expected.min.x, 0.01F);
        EXPECT_NEAR(actual.min.y, expected.min.y, 0.01F);
        EXPECT_NEAR(actual.max.x, expected.max.x, 0.01F);
        EXPECT_NEAR(actual.max.y, expected.max.y, 0.01F);
    }

    std::shared_ptr<Sprite> sprite = TestSprite();
    T& image = Object("Image").template Add<T>();
};

using PaddedImageTest = SubImageTest<PaddedImage>;

TEST_F(PaddedImageTest, DrawsPixelsBeyondTheSpritesEdge)
{
    EXPECT_TRUE(Draw({{0, 0}, {200, 200}}).empty()) << "there is nothing to draw yet";
    image.SetSprite(sprite);
    auto quads = Draw({{0, 0}, {200, 200}});
    ASSERT_EQ(quads.size(), 1U);
    ExpectNear(quads[0].rect, {{-8, -8}, {208, 208}});
    ExpectNear(quads[0].texels, {{46, 46}, {154, 154}});

    image.SetSpritePaddingPixels(4);
    quads = Draw({{0, 0}, {200, 200}});
    ExpectNear(quads[0].rect, {{-8, -8}, {208, 208}});
    ExpectNear(quads[0].texels, {{50, 50}, {150, 150}});

    image.SetKind(Image::Kind::Filled);
    image.SetFillAmount(0.0005F);
    EXPECT_TRUE(Draw({{0, 0}, {200, 200}}).empty());
}

TEST_F(PaddedImageTest, CropsBordersThatFindNoRoom)
{
    sprite->border = {20, 20, 20, 20};
    image.SetSprite(sprite);
    image.SetKind(Image::Kind::Sliced);
    auto quads = Draw({{0, 0}, {100, 100}});
    ASSERT_EQ(quads.size(), 9U);
    ExpectNear(quads[0].rect, {{-4, -4}, {20, 20}});
    ExpectNear(quads[0].texels, {{46, 46}, {70, 70}});
    ExpectNear(quads[8].rect, {{80, 80}, {104, 104}});
    ExpectNear(quads[8].texels, {{130, 130}, {154, 154}});

    quads = Draw({{0, 0}, {10, 100}});
    ExpectNear(quads.front().rect, {{-4, -4}, {5, 20}});
    ExpectNear(quads.front().texels, {{46, 46}, {55, 70}});
    ExpectNear(quads.back().texels, {{145, 130}, {154, 154}});
}

TEST_F(PaddedImageTest, HasOnlySoManyTiles)
{
    const Log::Capture log;
    sprite->border = {49, 49, 49, 49}; // leaves only two pixels in the middle to be repeated
    image.SetSprite(sprite);
    image.SetKind(Image::Kind::Tiled);
    EXPECT_LT(Draw({{0, 0}, {2000, 2000}}).size(), 17000U);
    EXPECT_THAT(
        log.Texts(Log::Level::Error),
        testing::ElementsAre(testing::HasSubstr("Too many sprite tiles on Image \"Image\"")));
}

using SimpleSubImageTest = SubImageTest<SimpleSubImage>;

TEST_F(SimpleSubImageTest, ShowsAnEnlargedPart)
{
    EXPECT_TRUE(Draw({{0, 0}, {50, 100}}).empty());
    image.SetSprite(sprite);
    const Rect square{{-50, -50}, {50, 50}};
    auto quads = Draw(square);
    ASSERT_EQ(quads.size(), 1U);
    ExpectNear(quads[0].rect, square);
    ExpectNear(quads[0].texels, {{87.5F, 87.5F}, {112.5F, 112.5F}}); // a quarter of the sprite's width and height

    image.SetExpandScale(1);
    quads = Draw({{-25, -50}, {25, 50}});
    ExpectNear(quads[0].rect, {{-25, -50}, {25, 50}});
    ExpectNear(quads[0].texels, {{75, 50}, {125, 150}});

    image.Object().SetAnchors({0, 0}, {1, 1});
    image.SetNativeSize();
    EXPECT_EQ(image.Object().AnchorMax(), (Vector2{0, 0}));
    EXPECT_EQ(image.Object().Size(), (Vector2{100, 100}));

    image.SetExpandScale(0);
    EXPECT_TRUE(Draw(square).empty());
}

} // namespace
} // namespace ZUB
