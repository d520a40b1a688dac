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
// The polygon with all edges moved inwards, or outwards by a negative distance.
Polygon Inset(const Polygon& polygon, float distance);
// The part of the polygon inside the half-plane.
Polygon Cut(const Polygon& polygon, const Platform::HalfPlane& inside);

// Adds a polygon in one colour, anti-aliased: alpha falls to 0 across softEdge, which is centred on the polygon's edge.
void AddPolygon(Platform::Mesh& mesh, const Polygon& polygon, const Platform::Color& color, float softEdge);
// Adds several polygons that don't overlap; faster than adding them one by one.
void AddPolygons(Platform::Mesh& mesh, std::span<const Polygon> polygons, const Platform::Color& color, float softEdge);

} // namespace ZUB
