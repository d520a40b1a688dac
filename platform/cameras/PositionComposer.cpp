#include "platform/cameras/PositionComposer.h"

#include "platform/cameras/VirtualCamera.h"

#include <cmath>
#include <numbers>

namespace Platform
{

void PositionComposer::MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime)
{
    if (!camera.follow)
        return;
    const Vector3 target = camera.follow->WorldPosition();
    const Vector3 way = target - _dampedTargetPosition;
    _dampedTargetPosition = _dampedTargetPosition + (deltaTime >= 0 ? Damp(way, damping, deltaTime) : way);

    const float halfHeight = cameraDistance * std::tan(state.fieldOfView * std::numbers::pi_v<float> / 360);
    const Vector3 place{
        targetScreenPosition.x * halfHeight * state.aspect, -targetScreenPosition.y * halfHeight, cameraDistance};
    state.pose.position = _dampedTargetPosition - state.pose.rotation * place;
}

} // namespace Platform
