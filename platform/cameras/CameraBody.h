#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Pose.h"

namespace Platform
{

class VirtualCamera;

// What a camera shows.
struct CameraState
{
    Pose pose;
    float fieldOfView = 60; // from bottom to top, in degrees
    float aspect = 1;       // the picture's width, as a share of its height

    friend bool operator==(const CameraState&, const CameraState&) = default;
};

// Places the virtual camera on whose object it lies, from the camera's targets.
class CameraBody : public Component
{
public:
    // The state comes as the camera's own object stands. Time is in seconds; below 0, the camera has just come into the
    // picture or its clock has run backwards, and nothing is to be damped.
    virtual void MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime) = 0;
};

// How much of a way a damped thing goes in that time. After the damping's time, a hundredth of the way is left.
float DampedShare(float damping, float deltaTime);
Vector3 Damp(Vector3 way, float damping, float deltaTime);

} // namespace Platform
