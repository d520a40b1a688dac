#include "views/widgets/ShadowForGradient.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_maxEffectDistance = 600;

} // namespace

void ShadowForGradient::SetEffectDistance(Vector2 distance)
{
    const auto limited = [](float part) { return std::clamp(part, -k_maxEffectDistance, k_maxEffectDistance); };
    ChangeMesh(*this, _effectDistance, {limited(distance.x), limited(distance.y)});
}

void ShadowForGradient::ModifyMesh(Mesh& mesh, const MeshSpace& /*space*/)
{
    const auto vertexCount = static_cast<std::uint32_t>(mesh.vertices.size());
    const std::size_t indexCount = mesh.indices.size();
    mesh.vertices.reserve(2 * mesh.vertices.size());
    mesh.indices.reserve(2 * indexCount);

    // The shadow's triangles come first, so that they are drawn below the graphic.
    for (std::uint32_t i = 0; i < vertexCount; ++i)
        mesh.vertices.push_back(mesh.vertices[i]);
    for (std::size_t i = 0; i < indexCount; ++i)
        mesh.indices.push_back(mesh.indices[i] + vertexCount);

    const ColorBytes effect(_effectColor);
    for (std::uint32_t i = 0; i < vertexCount; ++i)
    {
        Vertex& vertex = mesh.vertices[i];
        vertex.position = vertex.position + Vector3{_effectDistance.x, _effectDistance.y, 0};
        const int alpha = _useGraphicAlpha ? effect.a * vertex.color.a / 255 : effect.a;
        vertex.color = {effect.r, effect.g, effect.b, static_cast<std::uint8_t>(alpha)};
        const auto part = [](int byte) { return static_cast<float>(byte) / 255; };
        vertex.channels[1] = {part(effect.r), part(effect.g), part(effect.b), part(alpha) * _groupAlpha};
    }
}

} // namespace ZUB
