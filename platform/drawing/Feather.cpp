#include "platform/drawing/Feather.h"

#include "platform/drawing/Mesh.h"

namespace Platform
{
namespace
{

constexpr float k_width = 0.5F; // pixels to either side of the edge

bool IsLeaning(Vector2 edge) { return std::abs(edge.x) > 0.5F && std::abs(edge.y) > 0.5F; }

// The corner, with its position and channels interpolated towards both neighbours.
Vertex Move(const Vertex& corner, const Vertex& next, float toNext, const Vertex& last, float toLast)
{
    const auto move = [&](const auto& value, const auto& nextValue, const auto& lastValue) {
        return value + (nextValue - value) * toNext + (lastValue - value) * toLast;
    };
    Vertex moved = corner;
    moved.position = move(corner.position, next.position, last.position);
    for (std::size_t i = 0; i < corner.channels.size(); ++i)
        moved.channels[i] = move(corner.channels[i], next.channels[i], last.channels[i]);
    return moved;
}

} // namespace

void FeatherQuad(Mesh& mesh)
{
    const std::size_t first = mesh.vertices.size() - 4;
    std::array<Vertex, 4> corners;
    std::copy_n(mesh.vertices.begin() + static_cast<std::ptrdiff_t>(first), 4, corners.begin());
    std::array<Vector2, 4> edges; // from each corner to the next
    for (std::size_t i = 0; i < 4; ++i)
        edges[i] = (corners[(i + 1) % 4].position - corners[i].position).XY();
    if (std::ranges::none_of(edges, IsLeaning) ||
        std::ranges::any_of(edges, [](Vector2 edge) { return Length(edge) < 4 * k_width; }))
        return;

    // Each corner moves inwards, and a transparent copy of it outwards. A slanted edge fades out between the two.
    std::array<Vertex, 4> outer;
    for (std::size_t i = 0; i < 4; ++i)
    {
        const std::size_t last = (i + 3) % 4;
        const std::size_t next = (i + 1) % 4;
        // Twice the triangle's area, over an edge's length, is the distance of the third corner from that edge.
        const float area = std::abs(edges[i].x * edges[last].y - edges[i].y * edges[last].x);
        if (area < 1)
            return;
        const float toNext = IsLeaning(edges[last]) ? k_width * Length(edges[last]) / area : 0;
        const float toLast = IsLeaning(edges[i]) ? k_width * Length(edges[i]) / area : 0;
        mesh.vertices[first + i] = Move(corners[i], corners[next], toNext, corners[last], toLast);
        outer[i] = Move(corners[i], corners[next], -toNext, corners[last], -toLast);
        outer[i].color.a = 0;
        outer[i].channels[1].w = 0;
    }
    mesh.vertices.insert(mesh.vertices.end(), outer.begin(), outer.end());
    for (std::size_t i = 0; i < 4; ++i)
        if (IsLeaning(edges[i]))
            for (const std::size_t corner : {i, i + 4, (i + 1) % 4 + 4, (i + 1) % 4 + 4, (i + 1) % 4, i})
                mesh.indices.push_back(static_cast<std::uint32_t>(first + corner));
}

} // namespace Platform
