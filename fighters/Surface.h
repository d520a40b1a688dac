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
    float cell = 0.012F;   // metres between samples; thinner features get lost
    float error = 0.0015F; // metres by which triangles may miss the surface
    float calm = 0.004F;   // metres; smaller bumps don't affect the shading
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

// The solid's normal, sampled over a length in metres: the longer, the smoother.
Vector3 NormalOf(const Solid& solid, Vector3 point, float length = 0.0015F);

} // namespace Art
