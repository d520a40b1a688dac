#pragma once

#include "simulation/Float2.h"

#include <cmath>
#include <limits>

namespace ZUB
{

// contract(off) forbids fused multiply-add, which would round differently. This folder's compiler flags aren't enough:
// other folders compile these functions without them, and the linker keeps only one copy of each function.

constexpr Float2 operator+(Float2 a, Float2 b) { return {a.x + b.x, a.y + b.y}; }
constexpr Float2 operator-(Float2 a, Float2 b) { return {a.x - b.x, a.y - b.y}; }
constexpr Float2 operator-(Float2 a) { return {-a.x, -a.y}; }
constexpr Float2 operator*(Float2 a, float factor) { return {a.x * factor, a.y * factor}; }

constexpr float Dot(Float2 a, Float2 b)
{
#pragma clang fp contract(off)
    return a.x * b.x + a.y * b.y;
}

constexpr float LengthSquared(Float2 a) { return Dot(a, a); }
inline float Length(Float2 a) { return std::sqrt(LengthSquared(a)); }

// A unit vector, or (0, 0) if the vector is too short to have a direction. Callers pass the lengths, because they have
// computed them already.
constexpr Float2 Normalized(Float2 a, float lengthSquared, float length)
{
    return lengthSquared > std::numeric_limits<float>::min() ? a * (1 / length) : Float2{};
}

// Transforms a vector from a local frame, whose y axis is forward, to the arena's frame.
constexpr Float2 TransformVector(Float2 local, Float2 forward)
{
#pragma clang fp contract(off)
    return {local.x * forward.y + local.y * forward.x, local.y * forward.y - local.x * forward.x};
}

// Transforms a vector from the arena's frame to a local frame. The inverse of TransformVector.
constexpr Float2 InverseTransformVector(Float2 global, Float2 forward)
{
#pragma clang fp contract(off)
    return {global.x * forward.y - global.y * forward.x, global.y * forward.y + global.x * forward.x};
}

// Returns the `forward` for which InverseTransformVector(global, forward) points in the direction `desiredLocal`.
constexpr Float2 CalculateForwardVector(Float2 global, Float2 desiredLocal)
{
#pragma clang fp contract(off)
    return {
        global.x * desiredLocal.y - global.y * desiredLocal.x, global.y * desiredLocal.y + global.x * desiredLocal.x};
}

} // namespace ZUB
