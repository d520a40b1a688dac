#include "services/Camera.h"

#include "platform/pixels/Pixels.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// Makes a frame from text, with a letter for each pixel.
CameraFrame FrameOf(const std::vector<std::string>& rows, int rotation, bool isMirrored)
{
    auto pixels = std::make_shared<Platform::Pixels>();
    pixels->width = static_cast<int>(rows[0].size());
    pixels->height = static_cast<int>(rows.size());
    for (const std::string& row : rows)
        for (const char letter : row)
            pixels->rgba.insert(pixels->rgba.end(), {static_cast<std::uint8_t>(letter), 0, 0, 255});
    return {pixels, nullptr, rotation, isMirrored};
}

std::string TextOf(const Platform::Pixels& pixels)
{
    std::string text;
    for (std::size_t i = 0; i < pixels.rgba.size(); i += 4)
        text += (i > 0 && i / 4 % static_cast<std::size_t>(pixels.width) == 0 ? "/" : "") +
                std::string(1, static_cast<char>(pixels.rgba[i]));
    return text;
}

TEST(Camera, PhotosStandOnTheirFeet)
{
    struct Case
    {
        int rotation;
        bool isMirrored;
        const char* expected;
    };
    for (const auto& [rotation, isMirrored, expected] :
         {Case{0, false, "abc/def"}, Case{90, false, "da/eb/fc"}, Case{180, false, "fed/cba"},
          Case{270, false, "cf/be/ad"}, Case{0, true, "def/abc"}, Case{90, true, "ad/be/cf"}})
    {
        const CameraFrame frame = FrameOf({"abc", "def"}, rotation, isMirrored);
        EXPECT_EQ(TextOf(Upright(frame)), expected) << rotation << ' ' << isMirrored;
        const auto png = EncodePhoto(frame);
        EXPECT_EQ(
            TextOf(Platform::DecodeImage({reinterpret_cast<const char*>(png->data()), png->size()}, "photo")),
            expected);
    }
}

TEST(Camera, BeginsWithTheOneThatIsMeant)
{
    const CameraDevice back{.name = "back"};
    const CameraDevice front{.name = "front", .isFrontFacing = true};
    const CameraDevice picture{.name = "me.jpg", .isPicture = true};
    EXPECT_EQ(FirstCamera({}), -1);
    EXPECT_EQ(FirstCamera({back, back}), 0);
    EXPECT_EQ(FirstCamera({back, front}), 1);
    EXPECT_EQ(FirstCamera({back, front, picture}), 2);
}

} // namespace
} // namespace ZUB
