#include "views/battle/scene/Arena.h"

#include "platform/scene/Scenes.h"
#include "platform/stage/Stage.h"
#include "platform/stage/StageMesh.h"
#include "views/widgets/Style.h"

#include <array>

namespace ZUB
{

using namespace Platform;

constexpr ArenaLook ArenaLook::forest{
    .floor = Palette::Hex(0x43315F),
    .floorPattern = Palette::Hex(0x4B3869),
    .horizon = Palette::Hex(0x6A3D78),
    .zenith = Palette::Hex(0x2B1B45),
    .ambient = Palette::Hex(0x8F5C66),
};
constexpr ArenaLook ArenaLook::training{
    .floor = Palette::Hex(0x2C4B4A),
    .floorPattern = Palette::Hex(0x335655),
    .horizon = Palette::Hex(0x3F6B66),
    .zenith = Palette::Hex(0x1B2D3A),
    .ambient = Palette::Hex(0x8F5C66),
};

namespace
{

// Large tiles that lie in the world, so that nobody skates.
std::shared_ptr<const StageMesh> Floor(const ArenaLook& look)
{
    constexpr int k_reach = 24;
    std::vector<StageMesh::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (int x = -k_reach; x < k_reach; ++x)
        for (int z = -k_reach; z < k_reach; ++z)
        {
            const auto first = static_cast<std::uint32_t>(vertices.size());
            const Color color = (x + z) % 2 == 0 ? look.floor : look.floorPattern;
            for (const auto& [dx, dz] : {std::pair(0, 0), {0, 1}, {1, 1}, {1, 0}})
                vertices.push_back(
                    {{static_cast<float>(2 * (x + dx)), 0, static_cast<float>(2 * (z + dz))}, {0, 1, 0}, {}, color});
            for (const std::uint32_t corner : {0U, 1U, 2U, 2U, 3U, 0U})
                indices.push_back(first + corner);
        }
    return std::make_shared<const StageMesh>(std::move(vertices), std::move(indices));
}

} // namespace

void AddArena(Scene& scene, const ArenaLook& look)
{
    auto& sky = scene.AddObject("Sky").Add<Sky>();
    sky.SetColors(look.horizon, look.zenith);
    sky.SetFog(12, 40);

    auto& light = scene.AddObject("Light").Add<Light>();
    light.SetAmbient(look.ambient);
    light.SetColor(Palette::Hex(0x75A899));
    light.Object().SetLocalRotation(Quaternion::FromDegrees({46, 125, 0}));

    auto& floor = scene.AddObject("Floor").Add<MeshRenderer>();
    floor.SetMesh(Floor(look));
    floor.SetLit(false);
}

} // namespace ZUB
