#pragma once

#include "platform/cameras/VirtualCamera.h"
#include "platform/scene/Event.h"

#include <vector>

namespace Platform
{

// Takes the picture from the virtual camera that matters most, blends from one to the next, and shakes. Its object goes
// where the picture is taken from; a Camera on the same object takes it.
//
// It moves only when it is stepped, to any time.
class CameraBrain : public Component
{
public:
    // In seconds of a clock that stands still, jumps or runs backwards as its owner likes.
    void Update(float time);

    // As shown, shakes included.
    const CameraState& State() const { return _state; }
    // Where the picture is, or is on its way to. Null without any camera.
    VirtualCamera* ActiveCamera() const;
    bool IsLive(const VirtualCamera& camera) const;

    // A camera is the active one from now on.
    Event<VirtualCamera&> cameraActivated;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // Cameras lie over each other, the former ones below, until the newest covers them.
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
