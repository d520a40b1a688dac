#include "platform/pictures/Atlas.h"

#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/drawing/TestRender.h"
#include "platform/pictures/PictureAssets.h"

#include <chrono>
#include <filesystem>

namespace Platform
{
namespace
{

using AtlasTest = TestRender;

Pixels Plain(int width, int height, ColorBytes color)
{
    Pixels pixels{width, height, {}};
    for (int i = 0; i < width * height; ++i)
        pixels.rgba.insert(pixels.rgba.end(), {color.r, color.g, color.b, color.a});
    return pixels;
}

// More pictures than fit into the atlas. Each must still be drawn correctly, and there must be room left for glyphs.
TEST_F(AtlasTest, ManyPicturesLeaveRoomForLetters)
{
    std::vector<std::shared_ptr<const Sprite>> sprites;
    const auto colorOf = [](int i) { return ColorBytes(static_cast<std::uint8_t>(i), 100, 200, 255); };
    for (int i = 0; i < 100; ++i)
    {
        sprites.push_back(Atlas::Shared().AddContent(SpriteDraft(Plain(384, 448, colorOf(i)))));
        AddImage(canvas, At({0, 0}, 2, 2).Right(static_cast<float>(2 * i))).SetSprite(sprites.back());
    }
    EXPECT_EQ(sprites.front()->texture, Atlas::Shared().GetTexture());
    EXPECT_NE(sprites.back()->texture, Atlas::Shared().GetTexture());
    EXPECT_EQ(Atlas::Shared().Add(Plain(500, 500, {}))->texture, Atlas::Shared().GetTexture());
    Draw();
    for (int i = 0; i < 100; ++i)
        EXPECT_EQ(Pixel(2 * i, 0), colorOf(i)) << i;
}

TEST_F(AtlasTest, PicturesAreLoadedByTheirNames)
{
    const std::string folder = std::filesystem::temp_directory_path() / ("pictures." + std::to_string(::getpid()));
    WriteFile(folder + "/cards/Kick.png", EncodePng(Plain(8, 8, {0, 255, 0, 255})));
    {
        Jobs jobs;
        jobs.RunInPlace();
        Assets assets(frames, jobs);
        RegisterPictures(
            assets, std::make_shared<AssetFolder>(folder, std::initializer_list<std::string_view>{".png"}));
        auto sprite = assets.Load<Sprite>("Kick");
        auto texture = assets.Load<Texture>("Kick");
        Frame();
        ASSERT_TRUE(sprite.Asset() && texture.Asset());
        AddImage(canvas, Left(100)).SetSprite(sprite.Asset());
        canvas.AddChild("Object", Right(100)).Add<RawImage>().SetTexture(texture.Asset());
    }
    Draw(); // now only the objects in the canvas keep the assets loaded
    EXPECT_EQ(Pixel(50, 50), ColorBytes(0, 255, 0, 255));
    EXPECT_EQ(Pixel(150, 50), ColorBytes(0, 255, 0, 255));
    std::filesystem::remove_all(folder);
}

} // namespace
} // namespace Platform
