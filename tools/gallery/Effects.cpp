#include "tools/gallery/Effects.h"

#include <cmath>

namespace Gallery
{

using namespace Platform;

void Drop::ModifyMesh(Mesh& mesh, const MeshSpace& /*space*/)
{
    const Mesh original = mesh;
    mesh.Clear();
    const auto add = [&](Vector2 offset, bool isShadow) {
        const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
        for (Vertex vertex : original.vertices)
        {
            vertex.position = vertex.position + Vector3{offset.x, offset.y, 0};
            if (isShadow)
                vertex.color = {color.r, color.g, color.b, vertex.color.a};
            mesh.vertices.push_back(vertex);
        }
        for (const std::uint32_t index : original.indices)
            mesh.indices.push_back(first + index);
    };
    const int layers = std::max(1, static_cast<int>(Length(distance) / 4));
    for (int i = layers; i > 0; --i)
        add(distance * (static_cast<float>(i) / static_cast<float>(layers)), true);
    add({0, 0}, false);
}

} // namespace Gallery
