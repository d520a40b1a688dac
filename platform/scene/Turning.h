#pragma once

#include "platform/scene/Geometry.h"

namespace Platform
{

// Vector and quaternion maths for solvers and animation clips. Rotations are unit quaternions.

Vector3 Unit(Vector3 vector); // the same direction with length 1; (0, 0, 1) for a zero vector
constexpr Vector3 Mix(Vector3 a, Vector3 b, float share) { return a + (b - a) * share; }
// Both interpolate along the shorter arc. Mix is an nlerp: faster, but its speed is only even for small turns. Slerp
// has a constant speed.
Quaternion Mix(const Quaternion& a, const Quaternion& b, float share);
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float share);

Quaternion Around(Vector3 unitAxis, float radians);
// The shortest rotation that brings one direction onto the other.
Quaternion TurnBetween(Vector3 from, Vector3 to);
// The look rotation: z points forward, and y as near to up as that allows.
Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});
// The rotation of a matrix, which may scale, but not mirror.
Quaternion RotationOf(const Matrix& matrix);

} // namespace Platform
