#include "views/battle/scene/Arena.h"

#include "platform/base/Random.h"
#include "platform/scene/Scenes.h"
#include "platform/stage/Stage.h"
#include "platform/stage/StageMesh.h"
#include "views/battle/InfiniteArena.h"
#include "views/widgets/Style.h"

#include <cmath>
#include <initializer_list>
#include <numbers>
#include <tuple>

namespace ZUB
{

using namespace Platform;

constexpr ArenaLook ArenaLook::forest{
    .floor = Palette::Hex(0x43315F),
    .floorPattern = Palette::Hex(0x4B3869),
    .horizon = Palette::Hex(0x6A3D78),
    .zenith = Palette::Hex(0x2B1B45),
    .ambient = Palette::Hex(0x8F5C66),
    .scenery = Scenery::Trees,
};
constexpr ArenaLook ArenaLook::training{
    .floor = Palette::Hex(0x2C4B4A),
    .floorPattern = Palette::Hex(0x335655),
    .horizon = Palette::Hex(0x3F6B66),
    .zenith = Palette::Hex(0x1B2D3A),
    .ambient = Palette::Hex(0x8F5C66),
    .scenery = Scenery::Hall,
};

namespace
{

// Flat shapes, each in one colour.
class Scissors
{
public:
    // Seen from both sides.
    void Cut(std::initializer_list<Vector3> corners, const Color& color)
    {
        const auto first = static_cast<std::uint32_t>(_vertices.size());
        for (const Vector3& corner : corners)
            _vertices.push_back({corner, {0, 1, 0}, {}, color});
        for (std::uint32_t i = 2; i < corners.size(); ++i)
            for (const std::uint32_t corner : {0U, i - 1, i, 0U, i, i - 1})
                _indices.push_back(first + corner);
    }

    MeshRenderer& Show(SceneObject& object)
    {
        auto& renderer = object.Add<MeshRenderer>();
        renderer.SetMesh(std::make_shared<const StageMesh>(std::move(_vertices), std::move(_indices)));
        renderer.SetLit(false);
        return renderer;
    }

private:
    std::vector<StageMesh::Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
};

Color Between(const Color& a, const Color& b, float share)
{
    const auto mix = [share](float from, float to) { return from + (to - from) * share; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), 1};
}

// Around the middle: an angle in degrees, a distance and a height.
Vector3 Around(float degrees, float distance, float height)
{
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return {distance * std::sin(angle), height, distance * std::cos(angle)};
}

// Tiles that lie in the world, so that nobody skates. The outermost reach to the horizon, where they would blur anyway.
void AddFloor(SceneObject& root, const ArenaLook& look)
{
    constexpr int k_reach = 13;
    constexpr float k_horizon = 60;
    const auto edge = [](int tile) {
        return std::abs(tile) == k_reach ? std::copysign(k_horizon, static_cast<float>(tile))
                                         : static_cast<float>(2 * tile);
    };
    std::vector<StageMesh::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (int x = -k_reach; x < k_reach; ++x)
        for (int z = -k_reach; z < k_reach; ++z)
        {
            const bool isOutermost = std::max({x, -1 - x, z, -1 - z}) == k_reach - 1;
            const Color color = isOutermost        ? Between(look.floor, look.floorPattern, 0.5F)
                                : (x + z) % 2 == 0 ? look.floor
                                                   : look.floorPattern;
            const auto first = static_cast<std::uint32_t>(vertices.size());
            for (const auto& [dx, dz] : {std::pair(0, 0), {0, 1}, {1, 1}, {1, 0}})
                vertices.push_back({{edge(x + dx), 0, edge(z + dz)}, {0, 1, 0}, {}, color});
            for (const std::uint32_t corner : {0U, 1U, 2U, 0U, 2U, 3U})
                indices.push_back(first + corner);
        }
    auto& renderer = root.Add<MeshRenderer>();
    renderer.SetMesh(std::make_shared<const StageMesh>(std::move(vertices), std::move(indices)));
    renderer.SetLit(false);
}

// A moon, hills that lean against each other, and firs before them.
void AddTrees(SceneObject& root, const ArenaLook& look)
{
    Random random(5);
    const auto chance = [&random](float least, float most) {
        return least + (most - least) * static_cast<float>(random.Range(0, 1000)) / 1000;
    };
    Scissors scissors;

    constexpr float k_moon = 24;
    const Vector3 moon = Around(k_moon, 39, 10.5F);
    const Color moonlight = Between(look.horizon, Palette::bone, 0.4F);
    for (int i = 0; i < 24; ++i)
    {
        const auto rim = [&](int step) {
            const float angle = static_cast<float>(step) * std::numbers::pi_v<float> / 12;
            return moon + Around(k_moon + 90, 2.5F * std::cos(angle), 2.5F * std::sin(angle));
        };
        scissors.Cut({moon, rim(i), rim(i + 1)}, moonlight);
    }

    for (float angle = 0; angle < 360; angle += 24)
    {
        const float peak = angle + chance(6, 18);
        const float height = chance(4, 7.5F);
        const Color sunny = Between(look.horizon, look.zenith, 0.35F);
        scissors.Cut({Around(angle - 8, 37, -1), Around(peak, 37, height), Around(peak + 3, 37, -1)}, sunny);
        scissors.Cut(
            {Around(peak + 3, 37, -1), Around(peak, 37, height), Around(angle + 32, 37, -1)},
            Between(look.horizon, look.zenith, 0.55F));
    }

    for (float angle = 0; angle < 360; angle += chance(3, 8))
    {
        const float distance = chance(24, 33);
        const float height = chance(3, 6);
        const float half = chance(1.6F, 2.4F) * 57 / distance; // in degrees
        const Color dark = Between(look.zenith, Palette::ink, 0.35F);
        const Color darker = Between(look.zenith, Palette::ink, 0.6F);
        for (const auto& [from, to, width] :
             {std::tuple(0.12F, 0.55F, 1.0F), {0.38F, 0.8F, 0.76F}, {0.62F, 1.0F, 0.5F}})
        {
            const Vector3 tip = Around(angle, distance, height * to);
            const Vector3 foot = Around(angle, distance, height * from);
            scissors.Cut({Around(angle - half * width, distance, height * from), tip, foot}, dark);
            scissors.Cut({foot, tip, Around(angle + half * width, distance, height * from)}, darker);
        }
        scissors.Cut(
            {Around(angle - 0.5F, distance, -1), Around(angle - 0.5F, distance, height * 0.2F),
             Around(angle + 0.5F, distance, height * 0.2F), Around(angle + 0.5F, distance, -1)},
            darker);
    }
    scissors.Show(root);
}

// Walls of paper between posts, and a lantern in every other field.
void AddHall(SceneObject& root, const ArenaLook& look)
{
    Scissors scissors;
    const auto field = [&](float from, float to, float low, float high, float distance, const Color& color) {
        scissors.Cut(
            {Around(from, distance, low), Around(from, distance, high), Around(to, distance, high),
             Around(to, distance, low)},
            color);
    };
    constexpr float k_wall = 26;
    constexpr float k_step = 15;
    const Color wood = Between(look.zenith, Palette::ink, 0.45F);
    const Color paper = Between(look.horizon, look.zenith, 0.35F);
    for (float angle = 0; angle < 360; angle += k_step)
    {
        field(angle, angle + k_step, 0, 2, k_wall, Between(paper, wood, 0.55F));
        field(angle, angle + k_step, 2, 7, k_wall, paper);
        field(angle, angle + k_step, 7, 14, k_wall, Between(paper, look.zenith, 0.7F));
        for (const float height : {2.0F, 3.6F, 5.3F, 7.0F})
            field(angle, angle + k_step, height - 0.09F, height + 0.09F, k_wall - 0.1F, wood);
        for (const float part : {0.25F, 0.5F, 0.75F})
            field(angle + k_step * part - 0.15F, angle + k_step * part + 0.15F, 2, 7, k_wall - 0.1F, wood);
        field(angle - 0.9F, angle + 0.9F, 0, 14, k_wall - 0.3F, wood);
    }
    for (float angle = k_step / 2; angle < 360; angle += 2 * k_step)
    {
        field(angle - 0.1F, angle + 0.1F, 6.4F, 14, k_wall - 3, wood);
        field(angle - 1.5F, angle + 1.5F, 4.4F, 6.4F, k_wall - 3, Between(Palette::amber, look.horizon, 0.35F));
        field(angle - 1.8F, angle + 1.8F, 6.3F, 6.6F, k_wall - 3.1F, wood);
        field(angle - 1.8F, angle + 1.8F, 4.2F, 4.5F, k_wall - 3.1F, wood);
    }
    scissors.Show(root);
}

// Grass, too low to be in anybody's way.
void AddTufts(SceneObject& root, const ArenaLook& look)
{
    Random random(11);
    const auto chance = [&random](float least, float most) {
        return least + (most - least) * static_cast<float>(random.Range(0, 1000)) / 1000;
    };
    for (int i = 0; i < 26; ++i)
    {
        SceneObject& tuft = root.AddChild("Tuft");
        tuft.SetLocalPosition({chance(-10, 10), 0, chance(-10, 10)});
        Scissors scissors;
        for (int blade = 0; blade < 5; ++blade)
        {
            const Vector3 foot{chance(-0.14F, 0.14F), 0, chance(-0.14F, 0.14F)};
            const Vector3 tip = foot + Vector3{chance(-0.1F, 0.1F), chance(0.1F, 0.24F), chance(-0.1F, 0.1F)};
            const Vector3 width = Around(chance(0, 180), 0.025F, 0);
            scissors.Cut(
                {foot - width, tip, foot + width}, Between(look.floor, look.horizon, blade % 2 == 0 ? 0.3F : 0.6F));
        }
        scissors.Show(tuft);
    }
}

} // namespace

void AddArena(Scene& scene, const ArenaLook& look, InfiniteArenaView& view)
{
    auto& sky = scene.AddObject("Sky").Add<Sky>();
    sky.SetColors(look.horizon, look.zenith);
    sky.SetFog(12, 60);
    view.sky = sky;
    view.outputCamera->SetBackground(look.zenith);

    auto& light = scene.AddObject("Light").Add<Light>();
    light.SetAmbient(look.ambient);
    light.SetColor(Palette::Hex(0x75A899));
    light.Object().SetLocalRotation(Quaternion::FromDegrees({46, 125, 0}));

    SceneObject& floor = scene.AddObject("Floor");
    AddFloor(floor, look);
    view.arenaFloorRoot = floor;

    SceneObject& background = scene.AddObject("Background");
    view.arenaBackgroundRoot = background;
    if (look.scenery == ArenaLook::Scenery::Hall)
        AddHall(background, look);
    if (look.scenery != ArenaLook::Scenery::Trees)
        return;
    AddTrees(background, look);
    SceneObject& tufts = scene.AddObject("Tufts");
    AddTufts(tufts, look);
    view.arenaFloorObjectsRoot = tufts;
}

} // namespace ZUB
