#include "views/common/Halftone.h"

#include "views/widgets/Polygon.h"

#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_solid = 390; // half the height of the solid area in the middle
constexpr float k_pitch = 40;
constexpr int k_rows = 23; // leaves the menu's bars at the top and bottom readable

} // namespace

void Halftone::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const Rect& area = space.rect;
    const float softEdge = 1 / space.scaleFactor;
    const auto addBar = [&](float from, float to) {
        AddPolygon(
            mesh, {{area.min.x, from}, {area.min.x, to}, {area.max.x, to}, {area.max.x, from}}, GetColor(), softEdge);
    };
    const float middle = area.Centre().y;
    addBar(middle - k_solid, middle + k_solid);

    // Above and below, rows of dots that get smaller towards the edges.
    for (int row = 0; row < k_rows; ++row)
    {
        const float radius = k_pitch * (0.72F - 0.6F * static_cast<float>(row) / k_rows);
        Polygon dot;
        for (int corner = 0; corner < 8; ++corner)
        {
            const float angle = std::numbers::pi_v<float> / 4 * static_cast<float>(corner);
            dot.push_back({radius * std::sin(angle), radius * std::cos(angle)});
        }
        const float distance = k_solid + k_pitch / 2 * static_cast<float>(row);
        for (float x = area.min.x + (row % 2 == 0 ? 0 : k_pitch / 2); x < area.max.x + k_pitch; x += k_pitch)
            for (const float y : {middle - distance, middle + distance})
                AddPolygon(mesh, Moved(dot, {x, y}), GetColor(), softEdge);
    }
}

} // namespace ZUB
