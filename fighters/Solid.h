#pragma once

#include "platform/scene/Turning.h"

#include <functional>
#include <vector>

namespace Art
{

using Platform::Vector2;
using Platform::Vector3;

// A signed distance function (SDF): metres from a point to the surface, negative inside. A fighter looks along z, its
// right side is at positive x.
using Solid = std::function<float(Vector3)>;

Solid Ball(Vector3 centre, Vector3 radii);
// A capsule with a radius for each end.
Solid Rod(Vector3 from, float fromRadius, Vector3 to, float toRadius);
// A box with rounded edges, rotated around its centre.
Solid Block(Vector3 centre, Vector3 halfSize, float rounding, Vector3 degrees = {});
// A rod that is flattened along a direction: `thickness` is the share of its width that remains in that direction.
Solid Blade(Vector3 from, float fromWidth, Vector3 to, float toWidth, Vector3 flatAlong, float thickness);
Solid Ring(Vector3 centre, Vector2 radii, float height, float thickness); // horizontal, like a belt

Solid Union(Solid a, Solid b);
Solid SmoothUnion(Solid a, Solid b, float softness);
Solid Intersection(Solid a, Solid b);
Solid Difference(Solid a, Solid b);
Solid Grown(Solid solid, float distance);
Solid Doubled(Solid solid); // the right side, mirrored to the left
Solid Above(float y);
Solid Below(float y);
// The half space behind a plane; the normal points out of it.
Solid Behind(Vector3 point, Vector3 normal);

} // namespace Art
