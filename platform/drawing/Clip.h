#pragma once

#include "platform/scene/Geometry.h"

#include <cstddef>

namespace Platform
{

struct Mesh;

// The points on one side of a line.
struct HalfPlane
{
    Vector2 inwards; // normal of the line, of any length
    float distance;  // distance of the line from the origin, times the normal's length

    static constexpr HalfPlane At(Vector2 point, Vector2 inwards)
    {
        return {inwards, inwards.x * point.x + inwards.y * point.y};
    }
    constexpr float Depth(Vector2 point) const { return inwards.x * point.x + inwards.y * point.y - distance; }
};

// Clips the triangles from firstIndex on against the half-plane. Vertices that are no longer used may remain.
void Clip(Mesh& mesh, const HalfPlane& inside, std::size_t firstIndex = 0);

} // namespace Platform
