#pragma once

#include "platform/cameras/CameraBody.h"
#include "platform/cameras/Framing.h"
#include "platform/cameras/VirtualCamera.h"

#include <vector>

namespace ZUB
{

struct Accent;
class RollbackSimulationView;

// The camera of supers and of the battle's end, unless the view data of the shown move contains its own camera. It
// comes as close as it can with both bodies in view.
class ClimaxCamera final : public Platform::CameraBody
{
public:
    Platform::Ref<Platform::VirtualCamera> virtualCamera;

    // Call once a frame, after the bodies are posed.
    void Show(const Accent& accent, const RollbackSimulationView& battle);
    // Damps the motion, so that the view stays steady while fists and feet move.
    void MutateCameraState(Platform::CameraState& state, const Platform::VirtualCamera&, float deltaTime) override;

private:
    struct Shot;

    // Decides who is shown, and starts a new shot if that changes, the attacker does, or a fighter was teleported.
    void Cut(const Accent& accent, Platform::Vector3 striker, Platform::Vector3 struck);
    Shot Compose(float distance, bool isEnd) const;

    std::vector<Platform::Vector3> _outlines; // points that have to be in view
    Platform::PictureRoom _room;              // the part of the screen that the outlines may fill
    Platform::CameraState _shown;
    int _strikerIndex = -1;
    Platform::Vector3 _striker; // the fighters' positions in the last frame
    Platform::Vector3 _struck;
    float _time = 0;       // seconds since the last cut
    float _lying = 0;      // 0 to 1: how far the victim has fallen
    float _fall = 0;       // _lying, damped so that the camera follows gently
    bool _isAlone = false; // only the victim is shown
    bool _isCut = false;   // a new shot has begun since the last camera step
};

// Adds a ClimaxCamera below `parent`, together with its virtual camera.
ClimaxCamera& AddClimaxCamera(Platform::SceneObject& parent);

} // namespace ZUB
