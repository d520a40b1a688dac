#pragma once

#include "platform/scene/Geometry.h"

#include <functional>
#include <vector>

namespace Art
{

using Platform::Vector2;

// A signed distance function (SDF), negative inside. Units are pixels of the picture, y upwards.
using Shape = std::function<float(Vector2)>;

Shape Disc(Vector2 centre, float radius);
// A thick line with round ends of different radii.
Shape Limb(Vector2 from, float fromRadius, Vector2 to, float toRadius);
// A simple polygon, grown by `rounding` in all directions, which rounds its corners.
Shape Area(std::vector<Vector2> corners, float rounding = 0);

Shape Union(Shape a, Shape b);
Shape SmoothUnion(Shape a, Shape b, float softness);
Shape Intersection(Shape a, Shape b);
Shape Difference(Shape a, Shape b);
Shape Grown(Shape shape, float distance);
Shape Moved(Shape shape, Vector2 distance);
Shape Turned(Shape shape, Vector2 centre, float degrees); // anticlockwise

// A halftone: dots on a slanted grid, which grow from nothing to touching each other as the tone rises from 0 to 1.
Shape Dots(float spacing, std::function<float(Vector2)> tone);
// Rays that start thin near the centre, and widen with the distance from it.
Shape Rays(Vector2 centre, int count, float share, float innerRadius, unsigned seed);

} // namespace Art
