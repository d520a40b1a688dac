#include "views/widgets/Polygon.h"

#include "platform/pictures/Atlas.h"

#include <cmath>

namespace ZUB
{

using namespace Platform;

Polygon Moved(Polygon polygon, Vector2 distance)
{
    for (Vector2& corner : polygon)
        corner = corner + distance;
    return polygon;
}

Polygon Inset(const Polygon& polygon, float distance)
{
    Polygon inset;
    inset.reserve(polygon.size());
    const std::size_t count = polygon.size();
    for (std::size_t i = 0; i < count; ++i)
    {
        const Vector2 before = polygon[i] - polygon[(i + count - 1) % count];
        const Vector2 after = polygon[(i + 1) % count] - polygon[i];
        const Vector2 a = before / Length(before);
        const Vector2 b = after / Length(after);
        // Mitre join: both edges move along their normals, and the corner to their new intersection.
        const Vector2 inwards = Vector2{a.y + b.y, -a.x - b.x} / (1 + a.x * b.x + a.y * b.y);
        inset.push_back(polygon[i] + inwards * distance);
    }
    return inset;
}

Polygon Cut(const Polygon& polygon, const HalfPlane& inside)
{
    Polygon cut;
    for (std::size_t i = 0; i < polygon.size(); ++i)
    {
        const Vector2 from = polygon[i];
        const Vector2 to = polygon[(i + 1) % polygon.size()];
        const float fromDepth = inside.Depth(from);
        const float toDepth = inside.Depth(to);
        if (fromDepth >= 0)
            cut.push_back(from);
        // A corner on the line isn't added twice, because Inset can't handle an edge of length 0.
        if (fromDepth * toDepth < 0)
            cut.push_back(from + (to - from) * (fromDepth / (fromDepth - toDepth)));
    }
    return cut;
}

void AddPolygon(Mesh& mesh, const Polygon& polygon, const Color& color, float softEdge)
{
    AddPolygons(mesh, std::span(&polygon, 1), color, softEdge);
}

void AddPolygons(Mesh& mesh, std::span<const Polygon> polygons, const Color& color, float softEdge)
{
    if (color.a <= 0)
        return;
    const Sprite& white = Atlas::Shared().White();
    const Vector2 uv = white.UV().Centre();
    const auto addRing = [&](const Polygon& ring, const ColorBytes& ringColor) {
        for (const Vector2 corner : ring)
            mesh.vertices.push_back({{corner.x, corner.y, 0}, ringColor, {{{uv.x, uv.y, white.layer, 0}}}});
    };
    const auto begin = static_cast<std::uint32_t>(mesh.vertices.size());
    for (const Polygon& polygon : polygons)
    {
        if (polygon.size() < 3)
            continue;
        const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
        addRing(Inset(polygon, softEdge / 2), color);
        addRing(Inset(polygon, -softEdge / 2), Color{color.r, color.g, color.b, 0});
        for (std::uint32_t i = 2; i < polygon.size(); ++i)
            mesh.indices.insert(mesh.indices.end(), {first, first + i - 1, first + i});
    }
    // Adds the soft edges after all faces, so that the opaque ones share one draw call without blending.
    std::uint32_t first = begin;
    for (const Polygon& polygon : polygons)
    {
        const auto count = static_cast<std::uint32_t>(polygon.size());
        if (count < 3)
            continue;
        for (std::uint32_t i = 0; i < count; ++i)
        {
            const std::uint32_t next = (i + 1) % count;
            mesh.indices.insert(
                mesh.indices.end(),
                {first + i, first + count + i, first + count + next, first + count + next, first + next, first + i});
        }
        first += 2 * count;
    }
}

} // namespace ZUB
