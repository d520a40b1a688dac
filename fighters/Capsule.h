#pragma once

#include "fighters/Solid.h"

#include <algorithm>

namespace Art
{

// Approximates a part of a body, for collisions.
struct Capsule
{
    Vector3 from;
    Vector3 way; // vector from `from` to the other end
    float radius = 0;

    // The shortest way from a point inside to the surface; zero for a point outside.
    Vector3 WayOut(Vector3 point) const
    {
        const Vector3 own = point - from;
        const float length = std::max(Dot(way, way), 1e-6F);
        const Vector3 away = own - way * std::clamp(Dot(own, way) / length, 0.0F, 1.0F);
        return Platform::Unit(away) * std::max(radius - Length(away), 0.0F);
    }
};

} // namespace Art
