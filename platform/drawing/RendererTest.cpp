#include "platform/drawing/Renderer.h"

#include "platform/base/LogCapture.h"
#include "platform/drawing/TestRender.h"
#include "platform/pictures/Atlas.h"
#include "platform/pictures/Material.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::HasSubstr;

const ColorBytes k_black{0, 0, 0, 255};
const ColorBytes k_red{255, 0, 0, 255};
const ColorBytes k_green{0, 255, 0, 255};
const ColorBytes k_blue{0, 0, 255, 255};
constexpr Color k_opaqueRed{1, 0, 0, 1};
constexpr Color k_opaqueGreen{0, 1, 0, 1};
constexpr Color k_opaqueBlue{0, 0, 1, 1};

using RendererTest = TestRender;

std::shared_ptr<Texture> PlainTexture(ColorBytes color)
{
    return Texture::FromPixels({1, 1, {color.r, color.g, color.b, color.a}});
}

TEST_F(RendererTest, PlainImagesFillTheirRectangles)
{
    AddImage(canvas, At({0, 0}, 50, 20), k_opaqueRed);
    Draw();
    EXPECT_EQ(Pixel(0, 0), k_red);
    EXPECT_EQ(Pixel(49, 19), k_red);
    EXPECT_EQ(Pixel(50, 19), k_black);
    EXPECT_EQ(Pixel(49, 20), k_black);
}

TEST_F(RendererTest, GroupsAndColoursFadeTogether)
{
    SceneObject& group = canvas.AddChild("Object", Fill());
    group.Add<CanvasGroup>().SetAlpha(0.5F);
    AddImage(canvas, Fill(), k_opaqueBlue).Object().MoveFirst();
    AddImage(group, Fill(), {1, 0, 0, 0.5F});
    Draw();
    EXPECT_EQ(Pixel(100, 50), ColorBytes(64, 0, 191, 255));
}

TEST_F(RendererTest, GroupsTintWhatIsBelowThem)
{
    SceneObject& group = canvas.AddChild("Group", Fill());
    group.Add<CanvasGroup>().SetTint({0.5F, 1, 0.5F, 0});
    AddImage(group, Fill(), {1, 0.4F, 0, 1});
    Draw();
    EXPECT_EQ(Pixel(100, 50), ColorBytes(128, 102, 0, 255));
}

// A screen full of sprites, plain colours and nested canvases takes a single draw call.
TEST_F(RendererTest, CallsEndOnlyWhereTheTextureChanges)
{
    const auto sprite = Atlas::Shared().Add({1, 1, {255, 255, 255, 255}});
    for (int i = 0; i < 20; ++i)
    {
        SceneObject& panel = canvas.AddChild("Object", Fill());
        panel.Add<Canvas>();
        AddImage(panel, Centre(50, 50), {1, 1, 1, 0.1F}).SetSprite(i % 2 ? sprite : nullptr);
    }
    Draw();
    EXPECT_EQ(renderer.LastFrame().drawCalls, 1);

    auto& raw = canvas.AddChild("Object", At({0, 0}, 10, 10)).Add<RawImage>();
    raw.SetTexture(PlainTexture(k_red));
    AddImage(canvas, At({0, 0}, 5, 10), k_opaqueGreen);
    Draw();
    EXPECT_EQ(renderer.LastFrame().drawCalls, 3);
    EXPECT_EQ(Pixel(4, 5), k_green);
    EXPECT_EQ(Pixel(5, 5), k_red);
}

TEST_F(RendererTest, BuildsOnlyWhatHasChanged)
{
    isComparing = false;
    Image& first = AddImage(canvas, At({0, 0}, 10, 10), k_opaqueRed);
    AddImage(canvas, At({1, 0}, 10, 10), k_opaqueRed);
    const auto built = [this] {
        Draw();
        return renderer.LastFrame().builtMeshes;
    };
    EXPECT_EQ(built(), 2);
    EXPECT_EQ(built(), 0);
    EXPECT_EQ(renderer.LastFrame().drawCalls, 0) << "an idle screen isn't drawn again";

    first.Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, 90}));
    first.Object().SetLocalScale(2);
    first.Object().Add<CanvasGroup>().SetAlpha(0.5F);
    EXPECT_EQ(built(), 0);
    EXPECT_EQ(renderer.LastFrame().drawCalls, 1);
    first.SetColor(k_opaqueGreen);
    EXPECT_EQ(built(), 1);
    first.SetColor(k_opaqueGreen);
    EXPECT_EQ(built(), 0);
}

TEST_F(RendererTest, WhatAnOpaquePageCoversIsntDrawn)
{
    for (int i = 0; i < 10; ++i)
        AddImage(canvas, Fill(), {1, 0, 0, 0.5F});
    SceneObject& page = canvas.AddChild("Page", Fill());
    auto& group = page.Add<CanvasGroup>();
    Image& ground = AddImage(page, Fill(), k_opaqueGreen);
    AddImage(page, At({0, 0}, 10, 10), k_opaqueRed);
    const auto vertices = [this] {
        Draw();
        return renderer.LastFrame().vertices;
    };
    const int covered = vertices();
    EXPECT_EQ(Pixel(0, 99), k_green);
    EXPECT_EQ(Pixel(199, 0), k_green);
    EXPECT_EQ(Pixel(5, 5), k_red);

    group.SetAlpha(0.99F);
    const int all = vertices();
    EXPECT_GT(all, 4 * covered);
    group.SetAlpha(1);
    EXPECT_EQ(vertices(), covered);
    ground.Object().SetAnchoredPosition({1, 0});
    EXPECT_EQ(vertices(), all) << "on its way";
}

TEST_F(RendererTest, FollowsTheScreensSize)
{
    AddImage(canvas, Fill(), k_opaqueRed);
    Draw();
    SetScreenSize({100, 300});
    Draw();
    EXPECT_EQ(picture.width, 100);
    EXPECT_EQ(picture.height, 300);
    EXPECT_EQ(Pixel(99, 299), k_red);
}

// How many pixels of a row are neither red nor black.
int BlendedPixels(const TestRender& test, int y)
{
    int count = 0;
    for (int x = 0; x < 200; ++x)
        count += test.Pixel(x, y) != k_red && test.Pixel(x, y) != k_black;
    return count;
}

TEST_F(RendererTest, EdgesAreSmoothWhenTheyLeanAndElseSharp)
{
    SceneObject& image = AddImage(canvas, Centre(60.4F, 60.4F), k_opaqueRed);
    Draw();
    EXPECT_EQ(BlendedPixels(*this, 50), 0);
    image.SetLocalRotation(Quaternion::FromDegrees({0, 0, 20}));
    Draw();
    EXPECT_EQ(BlendedPixels(*this, 50), 2);
    EXPECT_EQ(Pixel(100, 50), k_red);
}

TEST_F(RendererTest, MixedColoursCostNeitherMeshesNorCalls)
{
    Image& first = AddImage(canvas, At({0, 0}, 50, 50), k_opaqueRed);
    AddImage(canvas, At({1, 0}, 50, 50), k_opaqueRed).SetMixColor({0, 0, 1, 1});
    Draw();
    first.SetMixColor({1, 1, 1, 0.5F});
    Draw();
    EXPECT_EQ(Pixel(25, 25), ColorBytes(255, 128, 128, 255));
    EXPECT_EQ(Pixel(175, 25), k_blue);
    EXPECT_EQ(renderer.LastFrame().builtMeshes, 0);
    EXPECT_EQ(renderer.LastFrame().drawCalls, 1);
}

TEST_F(RendererTest, MasksCutAtTheirRectangles)
{
    SceneObject& outer = canvas.AddChild("Object", At({0, 0}, 50, 50));
    outer.Add<Mask>();
    SceneObject& inner = outer.AddChild("Object", At({0, 0}, 100, 30));
    inner.Add<Mask>();
    AddImage(inner, At({0, 0}, 200, 100), k_opaqueRed);
    SceneObject& turned = canvas.AddChild("Object", Centre(50, 50).Right(50));
    turned.SetLocalRotation(Quaternion::FromDegrees({0, 0, 45}));
    turned.Add<Mask>();
    AddImage(turned, Centre(100, 100), k_opaqueGreen);
    Draw();
    EXPECT_EQ(Pixel(49, 29), k_red);
    EXPECT_EQ(Pixel(50, 29), k_black);
    EXPECT_EQ(Pixel(49, 30), k_black);
    EXPECT_EQ(Pixel(150, 50), k_green);
    EXPECT_EQ(Pixel(150, 80), k_green) << "the upper corner";
    EXPECT_EQ(Pixel(170, 70), k_black) << "where the corner would be if it weren't turned";
    EXPECT_EQ(renderer.LastFrame().drawCalls, 1);
}

// A blue ring: transparent in the middle, half transparent on the left.
Pixels Ring()
{
    Pixels pixels{60, 60, {}};
    for (int y = 0; y < 60; ++y)
        for (int x = 0; x < 60; ++x)
        {
            const bool isHole = x >= 20 && x < 40 && y >= 20 && y < 40;
            const int alpha = isHole ? 0 : x < 20 ? 128 : 255;
            pixels.rgba.insert(pixels.rgba.end(), {0, 0, 255, static_cast<std::uint8_t>(alpha)});
        }
    return pixels;
}

TEST_F(RendererTest, MasksCutByTheirShapes)
{
    const auto ring = Atlas::Shared().Add(Ring());
    Image& outer = AddImage(canvas, At({0, 0}, 60, 60));
    outer.SetSprite(ring);
    auto& mask = outer.Object().Add<Mask>();
    mask.SetUsesShape(true);
    mask.SetShowsShape(false);
    AddImage(outer, Fill(), k_opaqueRed);
    // A nested mask, to the right of the hole.
    Image& inner = AddImage(outer, At({1, 0}, 60, 60).Right(30));
    inner.SetSprite(ring);
    inner.Object().Add<Mask>().SetUsesShape(true);
    AddImage(inner, Fill(), k_opaqueGreen);
    Draw();
    EXPECT_EQ(Pixel(10, 30), ColorBytes(128, 0, 0, 255));
    EXPECT_EQ(Pixel(30, 30), k_black);
    EXPECT_EQ(Pixel(45, 10), ColorBytes(63, 128, 64, 255)) << "half of green over half of blue over red";
    EXPECT_EQ(Pixel(55, 30), k_red) << "in the inner hole";
    EXPECT_EQ(Pixel(65, 10), k_black) << "outside the outer one";
}

// Two quads in the same place, of which the second one is transparent.
struct TwoParts : Graphic
{
    void BuildMesh(Mesh& mesh, const MeshSpace& space) override
    {
        const Sprite& white = Atlas::Shared().White();
        mesh.AddQuad(space.rect, white.UV(), white.layer, {});
        mesh.AddQuad(space.rect, white.UV(), white.layer, {255, 255, 255, 0});
    }
};

TEST_F(RendererTest, MasksHaveNoHolesWhereTheirPartsOverlap)
{
    SceneObject& window = canvas.AddChild("Object", At({0, 0}, 50, 50));
    window.Add<TwoParts>();
    window.Add<Mask>().SetUsesShape(true);
    AddImage(window, Fill(), k_opaqueRed);
    Draw();
    EXPECT_EQ(Pixel(25, 25), k_red);
}

// A long list in a mask: rows outside the mask aren't drawn.
TEST_F(RendererTest, DrawsOnlyTheVisibleRows)
{
    SceneObject& view = canvas.AddChild("Object", Fill());
    view.Add<Mask>();
    SceneObject& list = view.AddChild("Object", Top(10'000));
    for (int i = 0; i < 1000; ++i)
        AddImage(list, Top(8).Down(static_cast<float>(i) * 10), k_opaqueRed);
    Draw();
    EXPECT_LE(renderer.LastFrame().vertices, 4 * 11);
    EXPECT_LE(renderer.LastFrame().builtMeshes, 40);
    list.SetAnchoredPosition({0, 5000});
    Draw();
    EXPECT_LE(renderer.LastFrame().vertices, 4 * 11);
    EXPECT_EQ(renderer.LastFrame().drawCalls, 1);
    EXPECT_EQ(Pixel(100, 95), k_red);
}

struct Gradient : MeshEffect
{
    void ModifyMesh(Mesh& mesh, const MeshSpace& space) override
    {
        ++calls;
        for (Vertex& vertex : mesh.vertices)
        {
            vertex.channels[1] = {0, 0, 1, alpha};
            vertex.channels[2] = {0, (vertex.position.x - space.rect.max.x) / space.rect.Width(), 0, 0};
        }
    }
    void OnGroupAlphaChanged(float groupAlpha) override
    {
        alpha = groupAlpha;
        MarkMeshChanged();
    }

    int calls = 0;
    float alpha = 1;
};

TEST_F(RendererTest, GradientsRunFromTheColourToTheFirstChannels)
{
    Image& image = AddImage(canvas, Fill(), k_opaqueRed);
    isComparing = false;
    auto& gradient = image.Object().Add<Gradient>();
    Draw();
    EXPECT_GT(Pixel(0, 50).b, 250);
    EXPECT_EQ(Pixel(100, 50).r, Pixel(99, 50).b);
    EXPECT_GT(Pixel(199, 50).r, 250);

    // Effects are told the group alpha. If they mark their mesh as changed in response, that doesn't cause another
    // redraw.
    canvas.Add<CanvasGroup>().SetAlpha(0.5F);
    Draw();
    EXPECT_EQ(gradient.calls, 2);
    EXPECT_NEAR(Pixel(0, 50).b, 128, 2);
    EXPECT_NEAR(Pixel(199, 50).r, 128, 2);
    Draw();
    EXPECT_EQ(renderer.LastFrame().drawCalls, 0);

    gradient.SetEnabled(false);
    Draw();
    EXPECT_EQ(Pixel(0, 50), ColorBytes(128, 0, 0, 255));
}

struct Failing : Graphic
{
    void BuildMesh(Mesh& mesh, const MeshSpace& space) override
    {
        mesh.AddQuad(space.rect, {}, 0, {});
        throw std::runtime_error("broken");
    }
};

TEST_F(RendererTest, AGraphicThatFailsIsLeftOut)
{
    canvas.AddChild("Object", Fill()).Add<Failing>();
    AddImage(canvas, At({0, 0}, 10, 10), k_opaqueRed);
    const Log::Capture log;
    Draw();
    Draw();
    EXPECT_EQ(Pixel(5, 5), k_red);
    EXPECT_EQ(Pixel(50, 50), k_black);
    EXPECT_THAT(log.Texts(Log::Level::Error), ElementsAre(HasSubstr("broken")));
}

TEST_F(RendererTest, MaterialsDrawWithTheirOwnShaders)
{
    auto mix = std::make_shared<Material>(
        "Mix", std::vector<std::string>{"uniform vec4 mixColor;\n"
                                        "vec4 Shade() { return mix(Texel(channel0.xy) * Tint(), mixColor, 0.5); }"});
    mix->Set("mixColor", {0, 0, 1, 1});
    AddImage(canvas, At({0, 0}, 50, 50), k_opaqueRed).SetMaterial(mix);
    AddImage(canvas, At({1, 0}, 50, 50), k_opaqueRed)
        .SetMaterial(std::make_shared<Material>("Broken", std::vector<std::string>{"vec4 Shade() { return 1 }"}));
    const Log::Capture log;
    Draw();
    EXPECT_EQ(Pixel(25, 25), ColorBytes(128, 0, 128, 255));
    EXPECT_EQ(Pixel(175, 25), k_red) << "like the usual one";
    EXPECT_THAT(log.Texts(Log::Level::Error), ElementsAre(HasSubstr("Broken")));

    mix->Set("mixColor", {0, 1, 0, 1});
    Draw();
    EXPECT_EQ(Pixel(25, 25), ColorBytes(128, 128, 0, 255));
}

// What a blurred background does: take the finished frame, pass it through smaller textures and show the result.
TEST_F(RendererTest, TheFrameCanBeShownBlurred)
{
    AddImage(canvas, Left(100), k_opaqueRed);
    AddImage(canvas, Right(100), k_opaqueBlue);
    Draw();

    const Material blur(
        "Blur", {"vec4 Shade() { return Texel(channel0.xy); }",
                 "vec4 Shade()\n"
                 "{\n"
                 "    vec2 step = 1.0 / vec2(textureSize(image, 0).xy);\n"
                 "    return (Texel(channel0.xy - step) + Texel(channel0.xy + step)) / 2;\n"
                 "}"});
    auto result = RenderTexture::Make(200, 100);
    {
        const auto frame = renderer.Temporary(200, 100);
        const auto small = renderer.Temporary(25, 12);
        renderer.CaptureInto(*frame);
        renderer.Blit(*frame, *small, &blur, 1);
        renderer.Blit(*small, *result, &blur, 0);
    }
    canvas.AddChild("Object", Fill()).Add<RawImage>().SetTexture(result);
    Draw();
    EXPECT_EQ(Pixel(20, 50), k_red);
    EXPECT_EQ(Pixel(180, 50), k_blue);
    EXPECT_NEAR(Pixel(100, 50).r, 128, 40);
    EXPECT_NEAR(Pixel(100, 50).b, 128, 40);
}

TEST_F(RendererTest, TemporaryTexturesAreUsedAgain)
{
    const Texture* first = renderer.Temporary(32, 32).get();
    const auto second = renderer.Temporary(32, 32);
    EXPECT_EQ(second.get(), first);
    EXPECT_NE(renderer.Temporary(32, 32), second);
}

} // namespace
} // namespace Platform
