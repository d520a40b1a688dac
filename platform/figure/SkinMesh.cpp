#include "platform/figure/SkinMesh.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

namespace Platform
{

namespace
{

// Vertex clustering: merges all vertices of a grid cell into one, which leaves few triangles but keeps the silhouette.
std::vector<std::uint32_t>
Coarse(const std::vector<SkinMesh::Vertex>& vertices, const std::vector<std::uint32_t>& indices)
{
    constexpr float k_cell = 0.075F;
    std::map<std::array<int, 4>, std::uint32_t> cells;
    std::vector<std::uint32_t> merged;
    merged.reserve(vertices.size());
    for (std::uint32_t i = 0; i < vertices.size(); i++)
    {
        const auto cell = [](float place) {
            return static_cast<int>(std::floor(std::clamp(place / k_cell, -1e6F, 1e6F)));
        };
        const auto& [x, y, z] = vertices[i].position;
        merged.push_back(cells.try_emplace({cell(x), cell(y), cell(z), vertices[i].bones[0]}, i).first->second);
    }
    std::vector<std::uint32_t> coarse;
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
    {
        const std::array<std::uint32_t, 3> corners{merged[indices[i]], merged[indices[i + 1]], merged[indices[i + 2]]};
        if (corners[0] != corners[1] && corners[1] != corners[2] && corners[2] != corners[0])
            coarse.insert(coarse.end(), corners.begin(), corners.end());
    }
    return coarse;
}

} // namespace

SkinMesh::SkinMesh(std::vector<Vertex> vertices, std::vector<std::uint32_t> indices)
    : _vertices(std::move(vertices)), _indices(std::move(indices)), _indexCount(_indices.size())
{
    if (std::ranges::any_of(_indices, [this](std::uint32_t index) { return index >= _vertices.size(); }))
        throw std::invalid_argument("A mesh has an index without a vertex.");
    const auto isBeyond = [](const Vertex& vertex) {
        return vertex.color >= k_maxColors ||
               std::ranges::any_of(vertex.bones, [](std::uint8_t bone) { return bone >= k_maxBones; });
    };
    if (std::ranges::any_of(_vertices, isBeyond))
        throw std::invalid_argument("A mesh has more bones or colours than can be drawn.");
    const std::vector<std::uint32_t> coarse = Coarse(_vertices, _indices);
    _indices.insert(_indices.end(), coarse.begin(), coarse.end());
}

} // namespace Platform
