#pragma once

#include "platform/cameras/CameraBody.h"

namespace Platform
{

// A point of view that the picture can be taken from. Of all that are active, the brain shows the one that matters
// most. It stands where its object stands, or where a CameraBody beside it places it.
class VirtualCamera : public Component
{
public:
    int priority = 0; // the highest is shown; of equal ones, that which came last
    // A camera that gives up its priority stands behind all others, until it takes it back.
    bool isPriorityEnabled = true;
    float blendTime = 0.5F; // until the picture has come here from another camera; 0 cuts
    float fieldOfView = 60;
    Ref<SceneObject> follow;
    Ref<SceneObject> lookAt;

    // In the picture, and be it that the picture is on its way from it to another one.
    bool IsLive() const;
    const CameraState& State() const { return _state; } // at the last step of the rig

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class CameraBrain;

    void Step(float deltaTime, float aspect);

    CameraState _state;
};

} // namespace Platform
