#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Pose.h"

namespace Platform
{

class VirtualCamera;

// A camera's pose and projection.
struct CameraState
{
    Pose pose;
    float fieldOfView = 60; // vertical, in degrees
    float aspect = 1;       // the picture's width / height

    friend bool operator==(const CameraState&, const CameraState&) = default;
};

// Positions the VirtualCamera that is on the same object, based on the camera's targets.
class CameraBody : public Component
{
public:
    // The state starts at the pose of the camera's object. deltaTime is in seconds; if it is negative, the camera has
    // just become live or its clock has run backwards, and damping must be skipped.
    virtual void MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime) = 0;
};

// The share of the remaining distance that is covered in deltaTime. `damping` is the time in seconds until 1 % is left.
float DampedShare(float damping, float deltaTime);
Vector3 Damp(Vector3 way, float damping, float deltaTime);

} // namespace Platform
