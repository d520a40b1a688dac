#include "views/widgets/ArrowController.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

void ArrowController::OnLateUpdate()
{
    constexpr float k_headLength = 32;
    if (!target)
        return;
    const Vector2 way = Object().ToLocal(target->WorldPosition()).XY();
    // The arrow's picture points to the left.
    const float degrees = std::atan2(-way.y, -way.x) * 180 / std::numbers::pi_v<float>;
    if (arrow)
        arrow->SetWorldRotation(Quaternion::FromDegrees({0, 0, degrees}));
    if (trail)
        trail->SetWidth(std::max(Length(way) - k_headLength, 0.0F));
}

} // namespace ZUB
