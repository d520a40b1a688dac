#pragma once

#include "platform/cameras/CameraBody.h"

namespace Platform
{

// Stands where the followed target appears at a place of the picture, and keeps the camera's rotation.
class PositionComposer : public CameraBody
{
public:
    float cameraDistance = 4;
    // From the picture's middle: 1 is its right and its lower edge.
    Vector2 targetScreenPosition;
    float damping = 0; // seconds

    void MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime) override;

private:
    Vector3 _dampedTargetPosition;
};

} // namespace Platform
