#pragma once

#include "platform/drawing/Clip.h"
#include "platform/drawing/Mesh.h"

#include <span>
#include <vector>

namespace ZUB
{

// A convex shape, its corners clockwise.
using Polygon = std::vector<Platform::Vector2>;

Polygon Moved(Polygon polygon, Platform::Vector2 distance);
// With all edges moved inwards, or outwards by a negative distance.
Polygon Inset(const Polygon& polygon, float distance);
// What lies inside the line.
Polygon Cut(const Polygon& polygon, const Platform::HalfPlane& inside);

// In plain colour, fading out over the last bit so that slanted edges look smooth.
void AddPolygon(Platform::Mesh& mesh, const Polygon& polygon, const Platform::Color& color, float softEdge);
// Several that don't lie over each other, which is faster than one by one.
void AddPolygons(Platform::Mesh& mesh, std::span<const Polygon> polygons, const Platform::Color& color, float softEdge);

} // namespace ZUB
