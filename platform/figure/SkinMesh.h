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

    static constexpr std::int8_t k_shine = 127;  // Vertex::glow of painted highlights, which have a lighter colour
    static constexpr std::int8_t k_shade = -127; // Vertex::glow of what is always in shade

    struct Vertex
    {
        Vector3 position;
        Vector3 normal;
        std::array<std::uint8_t, 4> bones{};
        std::array<std::uint8_t, 4> weights{255, 0, 0, 0}; // the sum has to be 255
        std::uint8_t color = 0;                            // index into the renderer's colours
        std::uint8_t ink = 128;                            // thickness of the outline; 128 is the usual one
        std::uint8_t girth = 50;                           // thickness of the limb, in units of 2 mm; keeps the
                                                           // limb's outline visible in front of the body
        std::int8_t glow = 0; // painted light or shade, in 1/100: added to the cosine between normal and light
    };

    // Throws std::invalid_argument when an index refers to no vertex, or a vertex to a bone or colour beyond the
    // limits.
    SkinMesh(std::vector<Vertex> vertices, std::vector<std::uint32_t> indices);

    std::size_t Triangles() const { return _indexCount / 3; }
    std::span<const Vertex> Vertices() const { return _vertices; }
    std::span<const std::uint32_t> Indices() const { return std::span(_indices).first(_indexCount); }
    // A simplified mesh with the same vertices, good enough for shadows.
    std::span<const std::uint32_t> CoarseIndices() const { return std::span(_indices).subspan(_indexCount); }

private:
    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
    std::size_t _indexCount;
};

} // namespace Platform
