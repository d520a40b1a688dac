#pragma once

#include "platform/cameras/CameraBody.h"

namespace Platform
{

// Over-the-shoulder camera: looks past the followed target at the other one. The followed point lags behind its target,
// and never gets ahead of it.
class TwoTargetsComposer : public CameraBody
{
public:
    float followTargetDamping = 1; // seconds
    float swingDamping = 0.5F;     // seconds, for the orbit around the followed target
    float distanceToFollowTarget = 3;
    float maxDistanceToDampedPosition = 0.5F;
    float maxCameraToFollowAngle = 75; // all angles in degrees
    float followTargetAngle = -10;     // from the picture's centre to the followed target; positive is right
    float lookAtTargetMinAngle = 0;    // the range for the other target's angle
    float lookAtTargetMaxAngle = 20;
    float cameraHeightOffset = 0.6F;
    float cameraXAngle = 15; // downwards

    void MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime) override;

private:
    void Follow(Vector3 follow, Vector3 lookAt, float deltaTime);
    Vector3 CameraPosition(Vector3 lookAt) const;

    Vector3 _dampedFollowTargetPosition;
    float _cameraToFollowAngle = 0;
    bool _hasFollowed = false;
    bool _hasSwung = false;
};

// Side view of both targets, from far enough away to show them both.
class TwoTargetsSideViewComposer : public CameraBody
{
public:
    float targetDamping = 1; // seconds
    float minDistanceTargetsLine = 2.5F;
    float maxDistanceToDampedPosition = 0.25F;
    float targetAngle = 35; // degrees between the picture's centre and each target
    float turn = 0;         // degrees, from the side towards the front of the followed target
    float cameraHeightOffset = 0.4F;
    float cameraXAngle = 5;

    void MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime) override;

private:
    Vector3 _dampedFollowTargetPosition;
    Vector3 _dampedLookAtTargetPosition;
    Vector3 _direction{1, 0, 0}; // from the followed target to the other; kept while they coincide
};

} // namespace Platform
