#include "platform/drawing/Clip.h"

#include "platform/drawing/Mesh.h"

namespace Platform
{
namespace
{

template <typename T>
T Mix(const T& a, const T& b, float part)
{
    return a + (b - a) * part;
}

std::uint8_t Mix(std::uint8_t a, std::uint8_t b, float part)
{
    return static_cast<std::uint8_t>(Mix(static_cast<float>(a), static_cast<float>(b), part) + 0.5F);
}

Vertex Mix(const Vertex& a, const Vertex& b, float part)
{
    Vertex vertex;
    vertex.position = Mix(a.position, b.position, part);
    vertex.color = {
        Mix(a.color.r, b.color.r, part), Mix(a.color.g, b.color.g, part), Mix(a.color.b, b.color.b, part),
        Mix(a.color.a, b.color.a, part)};
    for (std::size_t i = 0; i < a.channels.size(); ++i)
        vertex.channels[i] = Mix(a.channels[i], b.channels[i], part);
    return vertex;
}

} // namespace

void Clip(Mesh& mesh, const HalfPlane& inside, std::size_t firstIndex)
{
    std::vector<std::uint32_t> kept;
    for (std::size_t triangle = firstIndex; triangle < mesh.indices.size(); triangle += 3)
    {
        std::array<std::uint32_t, 4> polygon;
        std::size_t corners = 0;
        for (std::size_t i = 0; i < 3; ++i)
        {
            const std::uint32_t from = mesh.indices[triangle + i];
            const std::uint32_t to = mesh.indices[triangle + (i + 1) % 3];
            const float fromDepth = inside.Depth(mesh.vertices[from].position.XY());
            const float toDepth = inside.Depth(mesh.vertices[to].position.XY());
            if (fromDepth >= 0)
                polygon[corners++] = from;
            if ((fromDepth >= 0) == (toDepth >= 0))
                continue;
            // Always interpolated from the inner to the outer vertex, so that triangles that share the edge get the
            // same point.
            const Vertex cut = fromDepth >= 0
                                   ? Mix(mesh.vertices[from], mesh.vertices[to], fromDepth / (fromDepth - toDepth))
                                   : Mix(mesh.vertices[to], mesh.vertices[from], toDepth / (toDepth - fromDepth));
            polygon[corners++] = static_cast<std::uint32_t>(mesh.vertices.size());
            mesh.vertices.push_back(cut);
        }
        for (std::size_t i = 2; i < corners; ++i)
            kept.insert(kept.end(), {polygon[0], polygon[i - 1], polygon[i]});
    }
    mesh.indices.resize(firstIndex);
    mesh.indices.insert(mesh.indices.end(), kept.begin(), kept.end());
}

} // namespace Platform
