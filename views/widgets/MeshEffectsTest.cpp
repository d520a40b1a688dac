#include "platform/drawing/Image.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/TestScene.h"
#include "views/widgets/ShadowForGradient.h"
#include "views/widgets/SkewAndGradient.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using Effect = SkewAndGradient;

// Applies mesh effects to an image, whose rectangle is centred on its pivot.
struct MeshEffectsTest : TestScene
{
    const Mesh& MeshOf(Vector2 size, float groupAlpha = 1)
    {
        return image.MeshFor({{size * -0.5F, size * 0.5F}, 1, 100}, groupAlpha);
    }

    Image& image = Object("Image").Add<Image>();
};

constexpr std::size_t k_lowerLeft = 0;
constexpr std::size_t k_upperLeft = 1;
constexpr std::size_t k_upperRight = 2;

TEST_F(MeshEffectsTest, HalvesLeanByTheirOwnFactors)
{
    struct Case
    {
        Effect::HorizontalSkewType type;
        float left;
        float right;
    };
    auto& effect = image.Object().Add<SkewAndGradient>();
    for (const auto& [type, left, right] : std::initializer_list<Case>{
             {Effect::HorizontalSkewType::Both, 7.5F, 7.5F},
             {Effect::HorizontalSkewType::Left, 7.5F, 0},
             {Effect::HorizontalSkewType::Right, 0, 7.5F},
             {Effect::HorizontalSkewType::None, 0, 0},
             {Effect::HorizontalSkewType::Independent, 7.5F, 15}})
    {
        effect.SetSettings({.skewType = type});
        const Mesh& mesh = MeshOf({200, 100});
        EXPECT_FLOAT_EQ(mesh.vertices[k_upperLeft].position.x, -100 + left);
        EXPECT_FLOAT_EQ(mesh.vertices[k_lowerLeft].position.x, -100 - left);
        EXPECT_FLOAT_EQ(mesh.vertices[k_upperRight].position.x, 100 + right);
    }
    effect.SetSettings({.skewDirection = Effect::SkewDirection::Vertical});
    EXPECT_FLOAT_EQ(MeshOf({200, 100}).vertices[k_upperRight].position.y, 50 + 15);
}

TEST_F(MeshEffectsTest, GradientsRunAcrossTheLeaningShape)
{
    auto& effect = image.Object().Add<SkewAndGradient>();
    effect.SetGradientColor({1, 0, 0, 0.8F});
    const auto lengthAt = [&](std::size_t vertex, Vector2 size) {
        const Vector4& channel = MeshOf(size).vertices[vertex].channels[2];
        return std::hypot(channel.x, channel.y);
    };
    EXPECT_FLOAT_EQ(lengthAt(k_lowerLeft, {200, 100}), 0);
    EXPECT_FLOAT_EQ(lengthAt(k_upperLeft, {200, 100}), 1);
    effect.SetSettings({.direction = Effect::DirectionType::ToTopRight});
    EXPECT_FLOAT_EQ(lengthAt(k_upperRight, {200, 100}), 0);
    EXPECT_FLOAT_EQ(lengthAt(k_lowerLeft, {200, 100}), 1);

    effect.SetType(Effect::GradientType::Radial);
    for (const auto& [size, share] : std::initializer_list<std::pair<Effect::SizeType, float>>{
             {Effect::SizeType::ClosestSideCircle, std::hypot(2.0F, 1.0F)},
             {Effect::SizeType::FarthestSideEllipse, std::sqrt(2.0F)},
             {Effect::SizeType::FarthestCorner, 1}})
    {
        effect.SetSettings({.skewType = Effect::HorizontalSkewType::None, .size = size});
        EXPECT_FLOAT_EQ(lengthAt(k_upperRight, {200, 100}), share);
    }

    // A graphic without a size, such as a progress bar at zero, causes no division by zero.
    EXPECT_TRUE(std::isfinite(lengthAt(k_upperRight, {0, 0})));
    effect.SetType(Effect::GradientType::Linear);
    EXPECT_TRUE(std::isfinite(lengthAt(k_upperRight, {0, 0})));

    EXPECT_FLOAT_EQ(MeshOf({200, 100}, 0.25F).vertices[0].channels[1].w, 0.2F);
}

TEST_F(MeshEffectsTest, AShadowLiesBeneathInOneColour)
{
    image.SetColor({1, 1, 1, 128 / 255.0F});
    auto& shadow = image.Object().Add<ShadowForGradient>();
    shadow.SetEffectDistance({1000, -1000});
    EXPECT_EQ(shadow.EffectDistance(), (Vector2{600, -600}));
    shadow.SetEffectDistance({3, -4});
    shadow.SetEffectColor({0, 0, 1, 200 / 255.0F});

    const Mesh& mesh = MeshOf({10, 10});
    ASSERT_EQ(mesh.vertices.size(), 8U);
    EXPECT_EQ(mesh.vertices[0].position, (Vector3{-2, -9, 0}));
    EXPECT_EQ(mesh.vertices[0].color, ColorBytes(0, 0, 255, 100));
    EXPECT_FLOAT_EQ(mesh.vertices[0].channels[1].w, 100 / 255.0F);
    EXPECT_EQ(mesh.vertices[4].position, (Vector3{-5, -5, 0}));
    EXPECT_EQ(mesh.indices[6], 4U);
    EXPECT_FLOAT_EQ(MeshOf({10, 10}, 0.5F).vertices[0].channels[1].w, 50 / 255.0F) << "it fades as a whole";
}

} // namespace
} // namespace ZUB
