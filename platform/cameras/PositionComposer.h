#pragma once

#include "platform/cameras/CameraBody.h"

namespace Platform
{

// Keeps the followed target at a fixed position on the screen, without rotating the camera.
class PositionComposer : public CameraBody
{
public:
    float cameraDistance = 4;
    // Measured from the picture's centre: 1 is the right or the lower edge.
    Vector2 targetScreenPosition;
    float damping = 0; // seconds

    void MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime) override;

private:
    Vector3 _dampedTargetPosition;
};

} // namespace Platform
