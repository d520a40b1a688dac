#pragma once

#include "platform/scene/Geometry.h"

namespace Platform
{

// What solvers and clips do with directions and rotations. Rotations are unit quaternions.

Vector3 Unit(Vector3 vector); // forwards (z) when it has no length
constexpr Vector3 Mix(Vector3 a, Vector3 b, float share) { return a + (b - a) * share; }
// The short way round. Even enough for small turns and in-betweens; Turn() is even for all.
Quaternion Mix(const Quaternion& a, const Quaternion& b, float share);
Quaternion Turn(const Quaternion& a, const Quaternion& b, float share);

Quaternion Around(Vector3 unitAxis, float radians);
// The shortest rotation that brings one direction onto the other.
Quaternion TurnBetween(Vector3 from, Vector3 to);
// Looks along a direction (z), with its head (y) as near to up as that allows.
Quaternion Looking(Vector3 forward, Vector3 up = {0, 1, 0});
// Of a matrix that may stretch, but doesn't mirror.
Quaternion RotationOf(const Matrix& matrix);

} // namespace Platform
