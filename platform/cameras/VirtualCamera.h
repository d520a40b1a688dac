#pragma once

#include "platform/cameras/CameraBody.h"

namespace Platform
{

// A point of view. The CameraBrain shows the active camera with the highest priority. A camera has the pose of its
// object, unless a CameraBody on the same object changes the pose.
class VirtualCamera : public Component
{
public:
    int priority = 0; // the highest is shown; among equals, the last one activated
    // While false, the camera ranks below all others, whatever its priority.
    bool isPriorityEnabled = true;
    float blendTime = 0.5F; // seconds to blend to this camera; 0 for a hard cut
    float fieldOfView = 60;
    Ref<SceneObject> follow;
    Ref<SceneObject> lookAt;

    // Whether this camera is shown, even if the picture is already blending to another camera.
    bool IsLive() const;
    const CameraState& State() const { return _state; } // as of the last CameraBrain::Update

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class CameraBrain;

    void Step(float deltaTime, float aspect);

    CameraState _state;
};

} // namespace Platform
