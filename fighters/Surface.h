#pragma once

#include "fighters/Solid.h"

#include <array>
#include <cstdint>
#include <vector>

namespace Art
{

// The triangle mesh of a solid. Front faces are clockwise.
struct Surface
{
    std::vector<Vector3> places;
    std::vector<Vector3> normals;
    std::vector<std::array<std::uint32_t, 3>> triangles;
};

struct Detail
{
    float cell = 0.012F;   // of the sampling grid; thinner features get lost
    float error = 0.0015F; // how far the triangles may be off
    float calm = 0.004F;   // smaller bumps don't show in the light
};

struct Box
{
    Vector3 least;
    Vector3 most;

    bool Contains(Vector3 p) const
    {
        return p.x > least.x && p.y > least.y && p.z > least.z && p.x < most.x && p.y < most.y && p.z < most.z;
    }
};
// The bounding box, with a margin. Works for parts of figures and for what they hold.
Box BoxAround(const Solid& solid);

Surface MakeSurface(const Solid& solid, const Box& box, const Detail& detail);

// Sampled over a length: the longer, the smoother.
Vector3 NormalOf(const Solid& solid, Vector3 point, float length = 0.0015F);

} // namespace Art
