#include "avatars/studio/AvatarStudio.h"

#include "platform/base/File.h"
#include "platform/figure/Gltf.h"
#include "platform/pixels/Pixels.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace ZUB
{
namespace
{

using Platform::Pixels;

TEST(AvatarStudio, PaintsWhomItHasMade)
{
    const AvatarStudio studio;
    AvatarParts parts = studio.Templates().front();
    parts.assets["hairColor"] = "6"; // red
    const std::string model = studio.MakeModel(parts, {});
    const auto materials = Platform::ReadGlb(model, "model").materials;
    const auto hair = std::ranges::find(materials, "Hair", &Platform::GltfModel::Material::name);
    ASSERT_NE(hair, materials.end());
    EXPECT_GT(hair->color.r, 0.7F);

    const Pixels clear = Platform::DecodeImage(studio.TakePortrait(model, {{"size", "64"}}), "portrait");
    EXPECT_EQ(clear.width, 64);
    EXPECT_EQ(clear.rgba[3], 0) << "no ground in the corner";
    EXPECT_EQ(clear.rgba[(32 * 64 + 32) * 4 + 3], 255) << "a face in the middle";
    const Pixels onBlue =
        Platform::DecodeImage(studio.TakePortrait(model, {{"size", "64"}, {"background", "0,0,255"}}), "portrait");
    EXPECT_EQ(onBlue.rgba[2], 255);
    EXPECT_EQ(onBlue.rgba[3], 255);
}

TEST(AvatarStudio, TakesSkinAndHairFromAPhoto)
{
    Pixels photo{100, 100, std::vector<std::uint8_t>(40000, 255)};
    const auto paint = [&](int top, int bottom, int r, int g, int b) {
        for (int i = top * 100; i < bottom * 100; i++)
        {
            photo.rgba[i * 4] = static_cast<std::uint8_t>(r);
            photo.rgba[i * 4 + 1] = static_cast<std::uint8_t>(g);
            photo.rgba[i * 4 + 2] = static_cast<std::uint8_t>(b);
        }
    };
    paint(0, 25, 0xE0, 0xB0, 0x50);
    paint(25, 80, 0x70, 0x40, 0x25);
    const auto colors = AvatarStudio().ColorsOf(Platform::EncodePng(photo));
    EXPECT_EQ(colors.at("hairColor"), "4");
    EXPECT_EQ(colors.at("skinColor"), "6");
    EXPECT_THROW(AvatarStudio().ColorsOf("no picture"), std::runtime_error);
}

// Templates have to look like the fighters, so that changing one piece keeps all others.
TEST(AvatarStudio, MakesTheGamesOwnFightersAsTheyAre)
{
    const AvatarStudio studio;
    constexpr int k_size = 240;
    const auto picture = [&](const std::string& model) {
        return Platform::DecodeImage(
            studio.TakePortrait(
                model, {{"camera", "fullbody"}, {"size", std::to_string(k_size)}, {"background", "0,255,0"}}),
            "picture");
    };
    for (std::size_t i = 0; i < studio.Templates().size(); ++i)
    {
        const std::string path = "content/figures/DefaultAvatar" + std::to_string(i) + ".glb";
        const Pixels original = picture(Platform::ReadFile(path));
        const Pixels made = picture(studio.MakeModel(studio.Templates()[i], {}));
        int others = 0;
        int all = 0;
        for (std::size_t pixel = 0; pixel < original.rgba.size(); pixel += 4)
        {
            int difference = 0;
            for (std::size_t channel = 0; channel < 3; ++channel)
                difference += std::abs(original.rgba[pixel + channel] - made.rgba[pixel + channel]);
            all += original.rgba[pixel + 1] != 255 || original.rgba[pixel] != 0;
            others += difference > 120;
        }
        EXPECT_LT(others, all / 20) << path;
    }
}

} // namespace
} // namespace ZUB
