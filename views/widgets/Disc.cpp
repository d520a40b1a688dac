#include "views/widgets/Disc.h"

#include "views/widgets/Polygon.h"

#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

void Disc::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const Vector2 radius = space.rect.Size() / 2;
    if (radius.x <= 0 || radius.y <= 0)
        return;
    const float pixels = std::max(radius.x, radius.y) * space.scaleFactor;
    const int corners = std::clamp(static_cast<int>(4 * std::sqrt(pixels)), 12, 96); // enough to look round
    Polygon circle;
    for (int i = 0; i < corners; ++i)
    {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(corners);
        circle.push_back(space.rect.Centre() + radius * Vector2{std::sin(angle), std::cos(angle)});
    }
    AddPolygon(mesh, circle, GetColor(), 1 / space.scaleFactor);
}

} // namespace ZUB
