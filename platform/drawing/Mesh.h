#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Geometry.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <vector>

namespace Platform
{

// Channel 0 is the texture coordinate (x, y) and the texture's layer (z). The shader of the interface blends from the
// vertex's colour to the colour in channel 1, by the length of (x, y) in channel 2, and mixes in the colour in
// channel 3.
struct Vertex
{
    Vector3 position; // in the graphic's own space
    ColorBytes color;
    std::array<Vector4, 4> channels;
};

// What a graphic looks like: triangles in the space of its object.
struct Mesh
{
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices; // three per triangle

    void Clear()
    {
        vertices.clear();
        indices.clear();
    }

    // Vertices lower left, upper left, upper right, lower right; triangles 0-1-2 and 2-3-0.
    void AddQuad(const Rect& rect, const Rect& uv, float layer, ColorBytes color)
    {
        const auto first = static_cast<std::uint32_t>(vertices.size());
        vertices.push_back({{rect.min.x, rect.min.y, 0}, color, {{{uv.min.x, uv.min.y, layer, 0}}}});
        vertices.push_back({{rect.min.x, rect.max.y, 0}, color, {{{uv.min.x, uv.max.y, layer, 0}}}});
        vertices.push_back({{rect.max.x, rect.max.y, 0}, color, {{{uv.max.x, uv.max.y, layer, 0}}}});
        vertices.push_back({{rect.max.x, rect.min.y, 0}, color, {{{uv.max.x, uv.min.y, layer, 0}}}});
        for (const std::uint32_t corner : {0U, 1U, 2U, 2U, 3U, 0U})
            indices.push_back(first + corner);
    }
};

} // namespace Platform
