#include "platform/cameras/CameraAspect.h"

#include <cmath>
#include <numbers>

namespace Platform
{

float CameraAspect::FieldOfView(Vector2 screen) const
{
    if (screen.x > screen.y)
        return widescreenFieldOfView;
    const float width = targetAspect.y * screen.x;
    const float height = targetAspect.x * screen.y;
    if (width >= height)
        return targetFieldOfView;
    constexpr float k_half = std::numbers::pi_v<float> / 360;
    return std::atan(height / width * std::tan(targetFieldOfView * k_half)) / k_half;
}

} // namespace Platform
