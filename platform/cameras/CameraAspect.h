#pragma once

#include "platform/scene/Geometry.h"

namespace Platform
{

// Shows as much from side to side on a slender screen as on one of the usual shape.
struct CameraAspect
{
    Vector2 targetAspect{9, 16};
    float targetFieldOfView = 60; // from bottom to top, in degrees, as is the result
    float widescreenFieldOfView = 50;

    float FieldOfView(Vector2 screen) const;
};

} // namespace Platform
