#include "platform/stage/Stage.h"

#include "platform/drawing/TestRender.h"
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
    // Sees from -1 to 1 upwards at a distance of 0.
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
    AddSquare({0, 1, 0, 1}).Object().SetLocalPosition({0, 0, 1}); // later, but farther away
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
    AddSquare({0, 0, 1, 1}).Object().SetLayer(3);
    AddSquare({0, 1, 0, 1}).Object().SetLocalPosition({0, 0, -0.1F});
    AddImage(canvas, Fill(), {1, 0, 0, 1});
    canvas.AddChild("Object", At({0, 0}, 20, 20)).Add<RawImage>().SetTexture(target);
    Draw();
    EXPECT_EQ(Pixel(10, 10), k_blue);
    EXPECT_EQ(Pixel(2, 10), ColorBytes(255, 0, 0, 255)) << "the texture is transparent there";
}

TEST_F(StageTest, RenderScaleAndSamplesChangeWhileRunning)
{
    AddCamera();
    AddSquare({0, 0, 1, 1});
    AddImage(canvas, At({0, 0}, 1, 1), {1, 1, 1, 1});
    for (const auto& [scale, samples] : {std::pair(0.5F, 1), {0.5F, 4}, {1.0F, 4}, {1.0F, 1}})
    {
        renderer.SetRenderScale(scale);
        renderer.SetSamples(samples);
        Draw();
        EXPECT_EQ(Pixel(100, 50), k_blue) << scale << ", " << samples;
        EXPECT_EQ(Pixel(60, 50), k_black) << scale << ", " << samples;
        EXPECT_EQ(Pixel(0, 0), ColorBytes(255, 255, 255, 255)) << "the interface stays sharp";
        EXPECT_EQ(Pixel(1, 0), k_black);
    }
}

} // namespace
} // namespace Platform
