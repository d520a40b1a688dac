#pragma once

#include "platform/scene/Geometry.h"

namespace Platform
{

// Keeps the horizontal field of view on screens that are narrower than the target aspect ratio.
struct CameraAspect
{
    Vector2 targetAspect{9, 16};
    float targetFieldOfView = 60; // all fields of view are vertical, in degrees
    float widescreenFieldOfView = 50;

    float FieldOfView(Vector2 screen) const;
};

} // namespace Platform
