#pragma once

#include "platform/cameras/VirtualCamera.h"
#include "platform/scene/Event.h"

#include <vector>

namespace Platform
{

// Selects the virtual camera with the highest priority, blends from one to the next, and adds shakes. It moves its own
// object accordingly; a Camera on the same object renders the picture.
//
// Nothing moves between calls of Update.
class CameraBrain : public Component
{
public:
    // Moves the camera to this time, in seconds. The caller's clock may stand still, jump or run backwards.
    void Update(float time);

    // What is shown now, including shakes.
    const CameraState& State() const { return _state; }
    // The camera that is shown or being blended to. Null without any camera.
    VirtualCamera* ActiveCamera() const;
    bool IsLive(const VirtualCamera& camera) const;

    // Raised when a camera becomes the active one.
    Event<VirtualCamera&> cameraActivated;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // Cameras that are being blended, oldest first. A layer that is fully blended in replaces those below it.
    struct Layer
    {
        Ref<VirtualCamera> camera;
        CameraState state; // kept after the camera is destroyed
        float startTime = 0;
        float blendTime = 0;
    };

    void ChooseCamera(float time);

    std::vector<Layer> _layers;
    CameraState _state;
    float _time = 0;
};

} // namespace Platform
