#include "platform/drawing/Image.h"
#include "platform/drawing/Renderer.h"
#include "platform/scene/Screen.h"
#include "platform/stage/Stage.h"
#include "platform/stage/StageMesh.h"
#include "platform/tween/Tween.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Style.h"

#include <cmath>
#include <numbers>

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

// A point of the profile that is rotated around the axis, and the colour of the ring from here to the next point.
struct OutlinePoint
{
    float radius;
    float height;
    Color color;
};

constexpr OutlinePoint k_cup[] = {
    {0, -1.5F, Palette::ink},       {0.75F, -1.5F, Palette::dusk}, {0.75F, -1.1F, Palette::haze},
    {0.5F, -1.05F, Palette::amber}, {0.4F, -0.9F, Palette::gold},  {0.14F, -0.7F, Palette::gold},
    {0.2F, -0.4F, Palette::chili},  {0.2F, -0.3F, Palette::gold},  {0.14F, -0.1F, Palette::gold},
    {0.6F, 0.15F, Palette::gold},   {0.85F, 0.6F, Palette::chili}, {0.92F, 0.85F, Palette::gold},
    {1, 1.4F, Palette::bone},       {0.88F, 1.4F, Palette::amber}, {0.7F, 0.5F, Palette::ember},
    {0, 0.2F, Palette::ember},
};

// A solid of revolution with flat facets, like a cut gem.
std::shared_ptr<const StageMesh> Turn(std::span<const OutlinePoint> outline, int sides)
{
    std::vector<StageMesh::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    const auto at = [sides](const OutlinePoint& point, int side) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(side) / static_cast<float>(sides);
        return Vector3{point.radius * std::cos(angle), point.height, point.radius * std::sin(angle)};
    };
    for (std::size_t ring = 0; ring + 1 < outline.size(); ++ring)
        for (int side = 0; side < sides; ++side)
        {
            const std::array<Vector3, 4> corners{
                at(outline[ring], side), at(outline[ring + 1], side), at(outline[ring + 1], side + 1),
                at(outline[ring], side + 1)};
            const Vector3 normal = Cross(corners[2] - corners[0], corners[3] - corners[1]);
            const auto first = static_cast<std::uint32_t>(vertices.size());
            for (const Vector3& corner : corners)
                vertices.push_back({corner, normal, {}, outline[ring].color});
            for (const std::uint32_t corner : {0U, 1U, 2U, 2U, 3U, 0U})
                indices.push_back(first + corner);
        }
    return std::make_shared<const StageMesh>(std::move(vertices), std::move(indices));
}

// Turns multisampling on while the stage is shown.
class Antialiasing : public Component
{
protected:
    void OnEnable() override { Renderer::Current().SetSamples(4); }
    void OnDisable() override { Renderer::Current().SetSamples(1); }
};

} // namespace

// The stage is rendered to a texture, because the booklet covers the screen.
void BuildStage(SceneObject& page)
{
    auto& burst = page.AddChild("Rays", Centre(2400, 2400).Up(120)).Add<Burst>();
    burst.SetColor(Palette::dusk);

    const float pixels = std::min(CurrentScreen().size.x, CurrentScreen().size.y * 1080 / 1920);
    auto target = RenderTexture::Make(static_cast<int>(pixels), static_cast<int>(pixels));
    page.AddChild("View", Centre(1080, 1080).Up(170)).Add<RawImage>().SetTexture(target);

    SceneObject& stage = page.AddChild("Stage");
    stage.Add<Antialiasing>();
    auto& cup = stage.AddChild("Cup").Add<MeshRenderer>();
    cup.SetMesh(Turn(k_cup, 10));
    Tween(cup.Object(), k_rotation, {0, 360, 0}, 8).Easing(Ease::Linear).Times(k_forever);
    auto& camera = stage.AddChild("Camera").Add<Camera>();
    camera.SetTarget(target);
    camera.SetFieldOfView(30);
    camera.Object().SetLocalPosition({0, 1.6F, -6.2F});
    camera.Object().SetLocalRotation(Quaternion::FromDegrees({14, 0, 0}));
    auto& light = stage.AddChild("Light").Add<Light>();
    light.SetAmbient({0.45F, 0.36F, 0.42F, 1});
    light.SetColor({1, 0.95F, 0.85F, 1});
    light.Object().SetLocalRotation(Quaternion::FromDegrees({35, 35, 0}));

    Plate& panel = AddPanel(page, Bottom(360).Inset(Space::wide, 0).Up(60));
    AddText(panel, Top(150).Down(30), Type::title, "The Golden Cup");
    AddText(panel, Bottom(130).Up(50), Type::body, "Ten sides, one owner.");
}

} // namespace Gallery
