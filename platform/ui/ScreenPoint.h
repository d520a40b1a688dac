#pragma once

#include "platform/scene/Geometry.h"

#include <optional>

namespace Platform
{

// Converts a point of the screen to a flat object's own space. Returns nullopt if the object is seen edge-on, or scaled
// to nothing.
inline std::optional<Vector2> PointOn(const Matrix& toWorld, Vector2 screenPoint)
{
    const Vector3& x = toWorld.x;
    const Vector3& y = toWorld.y;
    const Vector2 from = screenPoint - toWorld.origin.XY();
    const float area = x.x * y.y - x.y * y.x;
    if (area == 0)
        return std::nullopt;
    return Vector2{(from.x * y.y - from.y * y.x) / area, (from.y * x.x - from.x * x.y) / area};
}

} // namespace Platform
