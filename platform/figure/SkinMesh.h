#pragma once

#include "platform/scene/Geometry.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace Platform
{

// A skinned mesh: at most four bones per vertex, 64 in all. Front faces are clockwise. Shared by all renderers that
// show it.
class SkinMesh
{
public:
    static constexpr std::size_t k_maxBones = 64;
    static constexpr std::size_t k_maxColors = 32;

    static constexpr std::int8_t k_shine = 127;  // glows in a tone of its own
    static constexpr std::int8_t k_shade = -127; // always lies in shade

    struct Vertex
    {
        Vector3 position;
        Vector3 normal;
        std::array<std::uint8_t, 4> bones{};
        std::array<std::uint8_t, 4> weights{255, 0, 0, 0}; // together 255
        std::uint8_t color = 0;                            // index into the renderer's colours
        std::uint8_t ink = 128;                            // thickness of the outline; 128 is the usual one
        std::uint8_t girth = 50;                           // in 2 mm: how thick the limb is, so that its outline shows
                                                           // where the limb crosses the body
        std::int8_t glow = 0; // painted light: how much farther it seems turned to the light, in 1/100
    };

    // Throws std::invalid_argument when an index has no vertex, or a vertex a bone or colour beyond the limits.
    SkinMesh(std::vector<Vertex> vertices, std::vector<std::uint32_t> indices);

    std::size_t Triangles() const { return _indexCount / 3; }
    std::span<const Vertex> Vertices() const { return _vertices; }
    std::span<const std::uint32_t> Indices() const { return std::span(_indices).first(_indexCount); }
    std::span<const std::uint32_t> CoarseIndices() const
    {
        return std::span(_indices).subspan(_indexCount);
    } // good enough for shadows

private:
    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
    std::size_t _indexCount;
};

} // namespace Platform
