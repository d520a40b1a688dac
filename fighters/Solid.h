#pragma once

#include "platform/scene/Turning.h"

#include <functional>
#include <vector>

namespace Art
{

using Platform::Vector2;
using Platform::Vector3;

// How far a point is outside, negative within, in metres. A fighter looks along z, its right side is at positive x.
using Solid = std::function<float(Vector3)>;

Solid Ball(Vector3 centre, Vector3 radii);
// Thick from end to end, with ends that are round and differ.
Solid Rod(Vector3 from, float fromRadius, Vector3 to, float toRadius);
// With rounded edges; turned first.
Solid Block(Vector3 centre, Vector3 halfSize, float rounding, Vector3 degrees = {});
// A flattened rod: as wide as it says, and thinner by the share along the given direction.
Solid Blade(Vector3 from, float fromWidth, Vector3 to, float toWidth, Vector3 flatAlong, float thickness);
Solid Ring(Vector3 centre, Vector2 radii, float height, float thickness); // a belt: lies flat, wide and deep

Solid Both(Solid a, Solid b);                   // what is in one of them
Solid Melted(Solid a, Solid b, float softness); // likewise, flowing into each other
Solid Shared(Solid a, Solid b);                 // what is in both
Solid Without(Solid a, Solid b);
Solid Grown(Solid solid, float distance);
Solid Doubled(Solid solid); // also on the left what it is on the right
Solid Above(float y);
Solid Below(float y);
// The half space behind a plane, seen along its normal.
Solid Behind(Vector3 point, Vector3 normal);

} // namespace Art
