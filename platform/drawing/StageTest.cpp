#include "platform/stage/Stage.h"

#include "platform/drawing/TestRender.h"
#include "platform/figure/SkinMesh.h"
#include "platform/stage/SkinRenderer.h"
#include "platform/stage/StageMesh.h"

namespace Platform
{
namespace
{

const ColorBytes k_black{0, 0, 0, 255};
const ColorBytes k_blue{0, 0, 255, 255};

// A square that faces the camera.
std::shared_ptr<const StageMesh> Square()
{
    constexpr Vector3 k_normal{0, 0, -1};
    return std::make_shared<const StageMesh>(
        std::vector<StageMesh::Vertex>{
            {{-1, -1, 0}, k_normal, {0, 0}, {}},
            {{-1, 1, 0}, k_normal, {0, 1}, {}},
            {{1, 1, 0}, k_normal, {1, 1}, {}},
            {{1, -1, 0}, k_normal, {1, 0}, {}}},
        std::vector<std::uint32_t>{0, 1, 2, 2, 3, 0});
}

struct StageTest : TestRender
{
    // Adds a camera whose view reaches from y = -1 to y = 1 where z is 0.
    Camera& AddCamera()
    {
        auto& camera = Object("Camera").Add<Camera>();
        camera.SetFieldOfView(90);
        camera.Object().SetLocalPosition({0, 0, -1});
        return camera;
    }
    MeshRenderer& AddSquare(const Color& color, bool isLit = false)
    {
        auto& square = Object("Square").Add<MeshRenderer>();
        square.SetMesh(Square());
        square.SetColor(color);
        square.SetLit(isLit);
        square.Object().SetLocalScale(0.5F);
        return square;
    }
};

TEST_F(StageTest, StandsBehindTheInterface)
{
    AddCamera();
    AddSquare({0, 0, 1, 1});
    AddSquare({0, 1, 0, 1}).Object().SetLocalPosition({0, 0, 1}); // drawn later, but must stay behind the first square
    AddImage(canvas, Centre(10, 10), {1, 1, 1, 0.5F});
    Draw();
    EXPECT_EQ(Pixel(76, 50), k_blue);
    EXPECT_EQ(Pixel(124, 74), k_blue);
    EXPECT_EQ(Pixel(100, 50), ColorBytes(128, 128, 255, 255));
    EXPECT_EQ(Pixel(74, 50), k_black);
    EXPECT_EQ(Pixel(126, 50), k_black);
}

TEST_F(StageTest, LightFallsWhereItsObjectLooks)
{
    AddCamera();
    MeshRenderer& square = AddSquare({1, 1, 1, 1}, true);
    auto& light = Object("Light").Add<Light>();
    light.SetAmbient({0.25F, 0.25F, 0.25F, 1});
    light.SetColor({0.75F, 0, 0, 1});
    Draw();
    EXPECT_EQ(Pixel(100, 50), ColorBytes(255, 128, 128, 255));

    light.Object().SetLocalRotation(Quaternion::FromDegrees({0, 180, 0}));
    Draw();
    EXPECT_EQ(Pixel(100, 50), ColorBytes(128, 128, 128, 255));

    square.Object().SetLocalRotation(Quaternion::FromDegrees({0, 180, 0}));
    Draw();
    EXPECT_EQ(Pixel(100, 50), k_black) << "seen from behind";
}

TEST_F(StageTest, CamerasDrawIntoTexturesWhatTheirLayersHold)
{
    auto target = RenderTexture::Make(20, 20);
    Camera& camera = AddCamera();
    camera.SetTarget(target);
    camera.SetLayers(1 << 3);
    MeshRenderer& square = AddSquare({0, 0, 1, 1});
    square.Object().SetLayer(3);
    AddSquare({0, 1, 0, 1}).Object().SetLocalPosition({0, 0, -0.1F});
    AddImage(canvas, Fill(), {1, 0, 0, 1});
    canvas.AddChild("Object", At({0, 0}, 20, 20)).Add<RawImage>().SetTexture(target);
    Draw();
    EXPECT_EQ(Pixel(10, 10), k_blue);
    EXPECT_EQ(Pixel(2, 10), ColorBytes(255, 0, 0, 255)) << "the texture is transparent there";

    square.SetColor({1, 1, 1, 1});
    Draw();
    EXPECT_EQ(Pixel(10, 10), ColorBytes(255, 255, 255, 255)) << "in the same frame";
}

// The background behind the stage and the interface in front of it must stay sharp.
TEST_F(StageTest, SamplesAndScaleChangeTheStageAlone)
{
    AddCamera();
    AddSquare({0, 0, 1, 1}).Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, 10}));
    SceneObject& background = MakeCanvas();
    background.Find<Canvas>()->SetSortingOrder(10);
    canvas.Find<Canvas>()->SetSortingOrder(11);
    AddImage(background, Left(100), {0, 1, 0, 1});
    AddImage(canvas, At({0, 0}, 1, 1), {1, 1, 1, 1});
    const auto countBlended = [this] {
        int count = 0;
        for (int x = 110; x < 150; ++x)
            count += Pixel(x, 60) != k_blue && Pixel(x, 60) != k_black;
        return count;
    };
    for (const bool isBehind : {false, true})
        for (const auto& [scale, samples] : {std::pair(1.0F, 1), {0.5F, 1}, {0.5F, 4}, {1.0F, 4}})
        {
            SCOPED_TRACE(testing::Message() << isBehind << ", " << scale << ", " << samples);
            background.Find<Canvas>()->SetBehindStage(isBehind);
            renderer.SetRenderScale(scale);
            renderer.SetSamples(samples);
            Draw();
            EXPECT_EQ(Pixel(90, 50), isBehind ? k_blue : ColorBytes(0, 255, 0, 255));
            EXPECT_EQ(Pixel(110, 50), k_blue);
            EXPECT_EQ(Pixel(20, 50), ColorBytes(0, 255, 0, 255));
            EXPECT_EQ(Pixel(150, 50), k_black);
            EXPECT_EQ(Pixel(0, 0), ColorBytes(255, 255, 255, 255));
            EXPECT_EQ(Pixel(1, 0), ColorBytes(0, 255, 0, 255));
            EXPECT_EQ(countBlended() > 0, samples > 1 || scale < 1);
        }
}

// A cube with edges of 1, all of whose vertices are bound to the second bone.
std::shared_ptr<const SkinMesh> Cube()
{
    std::vector<SkinMesh::Vertex> vertices;
    for (int i = 0; i < 8; i++)
    {
        const auto side = [i](int shift) { return (i >> shift & 1) != 0 ? 0.5F : -0.5F; };
        const Vector3 corner{side(0), side(1), side(2)};
        vertices.push_back({.position = corner, .normal = corner * 1.1547F, .bones = {1, 0, 0, 0}, .girth = 100});
    }
    return std::make_shared<const SkinMesh>(
        std::move(vertices), std::vector<std::uint32_t>{0, 2, 3, 3, 1, 0, 4, 5, 7, 7, 6, 4, 0, 1, 5, 5, 4, 0,
                                                        2, 6, 7, 7, 3, 2, 0, 4, 6, 6, 2, 0, 1, 3, 7, 7, 5, 1});
}

struct SkinTest : StageTest
{
    SkinTest()
    {
        AddCamera().Object().SetLocalPosition({0, 0, -2});
        light.SetAmbient({0.25F, 0.25F, 0.25F, 1});
        light.SetColor({0.75F, 0.75F, 0.75F, 1});
        skin.SetMesh(Cube());
        skin.SetColors({{{1, 0, 0, 1}}});
        skin.SetInkWidth(0.2F);
        skin.SetShadow(false);
    }

    Light& light = Object("Light").Add<Light>();
    SkinRenderer& skin = Object("Skin").Add<SkinRenderer>();
};

TEST_F(SkinTest, HasTwoTonesAndALineAroundIt)
{
    Draw();
    EXPECT_EQ(Pixel(100, 50), ColorBytes(255, 0, 0, 255));
    EXPECT_LT(Pixel(100, 50 + 18).r, 40) << "ink";
    EXPECT_NE(Pixel(100, 50 + 18), k_black);
    EXPECT_EQ(Pixel(100, 50 + 28), k_black) << "beyond the line";

    light.Object().SetLocalRotation(Quaternion::FromDegrees({0, 180, 0}));
    Draw();
    EXPECT_EQ(Pixel(100, 50), ColorBytes(128, 0, 0, 255)) << "in the shade";

    skin.SetColors({{{1, 0, 0, 1}, true}});
    Draw();
    EXPECT_EQ(Pixel(100, 50), ColorBytes(255, 0, 0, 255)) << "shines by itself";
}

TEST_F(SkinTest, FollowsItsBonesAndFadesWithoutShowingItsFarSide)
{
    skin.SetInkWidth(0);
    const std::array<Matrix, 2> bones{Matrix(), Matrix{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {2, 0, 0}}};
    skin.SetBones(bones);
    Draw();
    EXPECT_EQ(Pixel(100, 50), k_black);
    EXPECT_EQ(Pixel(166, 50), ColorBytes(255, 0, 0, 255));

    skin.SetTint({1, 1, 1, 0.5F});
    Draw();
    EXPECT_EQ(Pixel(166, 50), ColorBytes(128, 0, 0, 255));
    AddSquare({0, 0, 1, 1}).Object().SetLocalPosition({6.6F, 0, 3});
    Draw();
    EXPECT_GT(Pixel(166, 50).b, 100) << "what lies behind";
}

// Bones can turn the mesh inside out, such as cloth at a deeply bent hip.
TEST_F(SkinTest, HasNoInkWhereItIsTurnedInsideOut)
{
    skin.SetBones(std::array{Matrix(), Matrix{{-1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {}}});
    Draw();
    EXPECT_GT(Pixel(100, 50).r, 100);
}

TEST_F(SkinTest, LightmapsChangeWhatWasDrawn_ButNoSkin)
{
    MeshRenderer& wall = AddSquare({0.25F, 0.25F, 0.25F, 1});
    wall.Object().SetLocalScale(4);
    wall.Object().SetLocalPosition({0, 0, 2});
    Draw();
    const ColorBytes before = Pixel(20, 50);
    const ColorBytes skinBefore = Pixel(100, 50);
    wall.SetLightmap(std::make_shared<const StageMesh>(
        std::vector<StageMesh::Vertex>{{{-1, -1, -0.01F}}, {{-1, 1, -0.01F}}, {{1, 1, -0.01F}}},
        std::vector<std::uint32_t>{0, 1, 2}));
    Draw();
    EXPECT_EQ(Pixel(20, 50).r, 2 * before.r);
    EXPECT_EQ(Pixel(190, 20), before) << "beyond the light";
    EXPECT_EQ(Pixel(100, 50), skinBefore);
}

// Slanted edges have no steps, although there is only one sample per pixel.
TEST_F(StageTest, SavedSamplesAreMadeUpFor)
{
    isComparing = false;
    AddCamera();
    AddSquare({0, 0, 1, 1}).Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, 10}));
    renderer.SetSamples(4);
    renderer.SetEdgeSmoothing(true);
    Draw();
    int blended = 0;
    for (int x = 80; x < 120; ++x)
        for (int y = 70; y < 80; ++y)
            blended += Pixel(x, y).b > 20 && Pixel(x, y).b < 235;
    EXPECT_GT(blended, 10);
    EXPECT_EQ(Pixel(100, 50), k_blue);
}

// A partial redraw smooths each edge like a full one.
TEST_F(StageTest, EdgesStaySmoothWherePartsAreDrawnAgain)
{
    AddCamera();
    AddSquare({0, 0, 1, 1}).Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, 3}));
    renderer.SetSamples(4);
    renderer.SetEdgeSmoothing(true);
    Image& above = AddImage(canvas, Centre(10, 80));
    Draw();
    above.SetColor({1, 0, 0, 0.1F});
    Draw();
}

TEST_F(StageTest, SkyLiesBehindAndFogBefore)
{
    AddCamera().SetBackground({0, 0, 0, 1});
    AddSquare({0, 0, 1, 1}).Object().SetLocalPosition({0, 0, 3});
    auto& sky = Object("Sky").Add<Sky>();
    sky.SetColors({1, 0, 0, 1}, {0, 1, 0, 1});
    sky.SetFog(2, 6);
    Draw();
    EXPECT_EQ(Pixel(100, 50), ColorBytes(128, 0, 128, 255)) << "half lost in the fog";
    EXPECT_EQ(Pixel(10, 20), ColorBytes(255, 0, 0, 255));
    EXPECT_GT(Pixel(100, 98).g, 200);
}

} // namespace
} // namespace Platform
