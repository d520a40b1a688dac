#include "views/widgets/Burst.h"

#include "views/widgets/Polygon.h"

#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

void Burst::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    constexpr int k_rays = 16;
    const Vector2 centre = space.rect.min + space.rect.Size() * source;
    const float radius = Length(space.rect.Size());
    const Vector2 upperLeft{space.rect.min.x, space.rect.max.y - cut};
    const Vector2 lowerRight{space.rect.max.x, space.rect.min.y + cut};
    const auto point = [&](float turn) {
        const float angle = 2 * std::numbers::pi_v<float> * turn / k_rays;
        return centre + Vector2{std::sin(angle), std::cos(angle)} * radius;
    };
    std::vector<Polygon> rays;
    for (int i = 0; i < k_rays; ++i)
    {
        const auto turn = static_cast<float>(i);
        Polygon ray{centre, point(turn - 0.25F), point(turn + 0.25F)};
        for (const HalfPlane& edge :
             {HalfPlane::At(space.rect.min, {1, 0}), HalfPlane::At(space.rect.min, {0, 1}),
              HalfPlane::At(space.rect.max, {-1, 0}), HalfPlane::At(space.rect.max, {0, -1}),
              HalfPlane::At(upperLeft, {1, -1}), HalfPlane::At(lowerRight, {-1, 1})})
            ray = Cut(ray, edge);
        rays.push_back(std::move(ray));
    }
    AddPolygons(mesh, rays, GetColor(), 1 / space.scaleFactor);
}

} // namespace ZUB
