#pragma once

#include "platform/cameras/CameraBody.h"
#include "platform/cameras/Framing.h"
#include "platform/cameras/VirtualCamera.h"

#include <vector>

namespace ZUB
{

struct Accent;
class RollbackSimulationView;

// Takes over the fight's picture in a super and at the battle's end, whenever no recipe has a camera of its own: as
// near as the bodies allow.
class ClimaxCamera final : public Platform::CameraBody
{
public:
    Platform::Ref<Platform::VirtualCamera> virtualCamera;

    // Once a frame, after the bodies have their poses.
    void Show(const Accent& accent, const RollbackSimulationView& battle);
    // Fists and feet go to and fro, the picture hardly does.
    void MutateCameraState(Platform::CameraState& state, const Platform::VirtualCamera&, float deltaTime) override;

private:
    struct Shot;

    // Begins anew where what was seen so far no longer counts.
    void Cut(Platform::Vector3 striker, Platform::Vector3 struck);
    Shot Compose(float distance, bool isEnd) const;

    std::vector<Platform::Vector3> _outlines; // of those who are to be seen
    Platform::PictureRoom _room;              // for them
    Platform::CameraState _shown;
    Platform::Vector3 _striker; // where they were
    Platform::Vector3 _struck;
    float _time = 0;       // seconds since the last cut
    float _lying = 0;      // how far down who is struck is, from 0 to 1
    float _fall = 0;       // how much of it the picture has followed
    bool _isAlone = false; // only who is struck is shown
    bool _isCut = false;   // since the last step
};

// Below an object, with a point of view of its own.
ClimaxCamera& AddClimaxCamera(Platform::SceneObject& parent);

} // namespace ZUB
