#include "views/battle/arena/BakedLight.h"

#include "platform/stage/StageMesh.h"
#include "views/battle/arena/Chance.h"
#include "views/battle/arena/Ground.h"
#include "views/battle/arena/Lanterns.h"

#include <algorithm>

namespace ZUB
{
namespace
{

using Platform::Color;
using Platform::Vector3;

constexpr float k_height = 0.006F; // metres; above everything else that lies on the floor
constexpr Ink k_any = &Inks::floor;

// A brightness of 0.5 leaves the floor's colour as it is.
std::shared_ptr<const Platform::StageMesh> Bake(const Scissors& shapes, const Color& brightness)
{
    std::vector<Platform::StageMesh::Vertex> vertices;
    std::vector<std::uint32_t> triangles;
    for (const Scissors::Sheet& sheet : shapes.Sheets())
    {
        for (const Vector3& corner : sheet.corners)
            vertices.push_back({corner, {}, {}, brightness});
        triangles = sheet.triangles;
    }
    return std::make_shared<const Platform::StageMesh>(std::move(vertices), std::move(triangles));
}

// A round patch with a random outline.
std::vector<Vector3> Blot(Vector3 middle, float radius, Chance& chance, float roughness)
{
    constexpr int k_corners = 14;
    std::vector<Vector3> corners{middle};
    for (int i = 0; i < k_corners; ++i)
        corners.push_back(
            middle + Spot{360.0F / k_corners * static_cast<float>(i), radius * chance(1 - roughness, 1)}.At(0, 0));
    corners.push_back(corners[1]);
    return corners;
}

template <typename Function>
void OnEachPieceOfGround(Vector3 place, const Function& cut)
{
    for (const float x : {-k_groundSize, 0.0F, k_groundSize})
        for (const float z : {-k_groundSize, 0.0F, k_groundSize})
            cut(place + Vector3{x, 0, z});
}

} // namespace

std::shared_ptr<const Platform::StageMesh> PoolsBelowLanterns()
{
    constexpr float k_radius = 1.9F;
    Chance chance(13);
    Scissors scissors;
    for (const Spot& spot : LanternSpots())
        scissors.Cut(k_any, Blot(spot.Nearer(0.6F).At(0, k_height), k_radius, chance, 0));
    return Bake(scissors, {0.57F, 0.55F, 0.5F});
}

std::shared_ptr<const Platform::StageMesh> ShadeOfTrees()
{
    constexpr float k_cell = k_groundSize / 4; // metres; each cell has at most one patch, so that they don't overlap
    Chance chance(17);
    Scissors scissors;
    for (int x = 0; x < 4; ++x)
        for (int z = 0; z < 4; ++z)
        {
            if ((x + 2 * z) % 3 == 0)
                continue;
            const Vector3 middle{
                (static_cast<float>(x) - 1.5F) * k_cell + chance(-0.5F, 0.5F), k_height,
                (static_cast<float>(z) - 1.5F) * k_cell + chance(-0.5F, 0.5F)};
            const std::vector<Vector3> blot = Blot(middle, chance(0.8F, 1.5F), chance, 0.35F);
            OnEachPieceOfGround({}, [&](Vector3 piece) {
                std::vector<Vector3> moved;
                std::ranges::transform(blot, std::back_inserter(moved), [&](Vector3 at) { return at + piece; });
                scissors.Cut(k_any, moved);
            });
        }
    return Bake(scissors, {0.46F, 0.445F, 0.46F});
}

std::shared_ptr<const Platform::StageMesh> LightOfWindows()
{
    constexpr float k_pane = 0.85F;
    constexpr float k_bar = 0.12F;
    constexpr Vector3 k_across{1, 0, 0.25F};
    constexpr Vector3 k_along{0.45F, 0, 1.5F};
    Scissors scissors;
    for (const Vector3 window : {Vector3{-6, k_height, -5}, Vector3{1, k_height, -2}, Vector3{-4, k_height, 4}})
        OnEachPieceOfGround(window, [&](Vector3 place) {
            for (int x = 0; x < 4; ++x)
                for (int z = 0; z < 2; ++z)
                {
                    const Vector3 corner = place + k_across * (static_cast<float>(x) * (k_pane + k_bar)) +
                                           k_along * (static_cast<float>(z) * (k_pane + k_bar));
                    scissors.Cut(
                        k_any, {corner, corner + k_along * k_pane, corner + (k_along + k_across) * k_pane,
                                corner + k_across * k_pane});
                }
        });
    return Bake(scissors, {0.56F, 0.545F, 0.51F});
}

} // namespace ZUB
