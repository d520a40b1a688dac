#pragma once

#include "tools/fighters/Solid.h"

#include <array>
#include <cstdint>
#include <vector>

namespace Art
{

// The skin of a solid, as triangles whose front faces are clockwise.
struct Surface
{
    std::vector<Vector3> places;
    std::vector<Vector3> normals;
    std::vector<std::array<std::uint32_t, 3>> triangles;
};

struct Detail
{
    float cell = 0.012F;   // what is thinner gets lost
    float error = 0.0015F; // how far the triangles may be off
    float calm = 0.004F;   // smaller bumps don't show in the light
};

// The solid has to end within the box.
Surface MakeSurface(const Solid& solid, Vector3 least, Vector3 most, const Detail& detail);

// Merges triangles as long as the surface stays within the error of where it was.
void Simplify(Surface& surface, float error);

// Seen over a length: the longer, the calmer.
Vector3 NormalOf(const Solid& solid, Vector3 point, float length = 0.0015F);

} // namespace Art
