#pragma once

#include "platform/cameras/VirtualCamera.h"
#include "platform/scene/Event.h"

#include <vector>

namespace Platform
{

// Selects the virtual camera with the highest priority, blends from one to the next, and adds shakes. It moves its own
// object accordingly, on which a Camera renders the picture.
//
// It moves only when it is stepped, to any time.
class CameraBrain : public Component
{
public:
    // In seconds of a clock that stands still, jumps or runs backwards as its owner likes.
    void Update(float time);

    // As shown, shakes included.
    const CameraState& State() const { return _state; }
    // The camera that is shown or being blended to. Null without any camera.
    VirtualCamera* ActiveCamera() const;
    bool IsLive(const VirtualCamera& camera) const;

    // A camera is the active one from now on.
    Event<VirtualCamera&> cameraActivated;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // Cameras that are being blended, oldest first. A layer that is fully blended in replaces those below it.
    struct Layer
    {
        Ref<VirtualCamera> camera;
        CameraState state; // stays when the camera has gone
        float startTime = 0;
        float blendTime = 0;
    };

    void ChooseCamera(float time);

    std::vector<Layer> _layers;
    CameraState _state;
    float _time = 0;
};

} // namespace Platform
