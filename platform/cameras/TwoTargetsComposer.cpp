#include "platform/cameras/TwoTargetsComposer.h"

#include "platform/cameras/VirtualCamera.h"
#include "platform/scene/Turning.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace Platform
{
namespace
{

constexpr float k_radians = std::numbers::pi_v<float> / 180;
constexpr float k_almostZero = 1e-5F;

Vector3 Normalized(Vector3 vector) { return Length(vector) > k_almostZero ? Unit(vector) : Vector3(); }
Quaternion Yaw(float degrees) { return Quaternion::FromDegrees({0, degrees, 0}); }
Quaternion Pitch(float degrees) { return Quaternion::FromDegrees({degrees, 0, 0}); }

// The angle between two horizontal directions around the up axis, in degrees.
float SignedAngle(Vector3 from, Vector3 to) { return std::atan2(Cross(from, to).y, Dot(from, to)) / k_radians; }

Vector3 KeepWithin(Vector3 point, Vector3 centre, float distance)
{
    const Vector3 way = point - centre;
    const float length = Length(way);
    return length > distance ? centre + way * (distance / length) : point;
}

bool FindTargets(const VirtualCamera& camera, Vector3& follow, Vector3& lookAt)
{
    if (!camera.follow || !camera.lookAt)
        return false;
    follow = camera.follow->WorldPosition();
    lookAt = camera.lookAt->WorldPosition();
    return true;
}

} // namespace

void TwoTargetsComposer::MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime)
{
    Vector3 follow;
    Vector3 lookAt;
    if (!FindTargets(camera, follow, lookAt))
        return;
    if (!_hasFollowed) // otherwise the first picture would start at the world's origin
        _dampedFollowTargetPosition = follow;
    _hasFollowed = true;
    if (deltaTime >= 0)
        Follow(follow, lookAt, deltaTime);

    state.pose.position = CameraPosition(lookAt) + Vector3{0, cameraHeightOffset, 0};
    const Vector3 direction = lookAt - _dampedFollowTargetPosition;
    if (Length(direction) > k_almostZero)
        state.pose.rotation =
            LookRotation(direction) * Yaw(_cameraToFollowAngle - followTargetAngle) * Pitch(cameraXAngle);
}

void TwoTargetsComposer::Follow(Vector3 follow, Vector3 lookAt, float deltaTime)
{
    Vector3& damped = _dampedFollowTargetPosition;
    damped = damped + Damp(follow - damped, followTargetDamping, deltaTime);
    damped = KeepWithin(damped, follow, maxDistanceToDampedPosition);
    const Pose line{follow, LookRotation(lookAt - follow)};
    Vector3 behind = line.Inverse() * damped;
    behind.z = std::min(behind.z, 0.0F);
    damped = line * behind;

    // The angle between both targets, seen from the camera, determines how far the camera has to orbit.
    const Vector3 position = CameraPosition(lookAt);
    const Vector3 toFollow = damped - position;
    const Vector3 toLookAt = lookAt - position;
    const float angle = SignedAngle({toFollow.x, 0, toFollow.z}, {toLookAt.x, 0, toLookAt.z});
    const float wanted = std::clamp(
        angle + followTargetAngle, lookAtTargetMinAngle, std::max(lookAtTargetMinAngle, lookAtTargetMaxAngle));
    const float between = followTargetAngle - wanted;
    const float distance = std::max(Length(damped - lookAt), k_almostZero);
    const float sine = std::clamp(distanceToFollowTarget * std::sin(between * k_radians) / distance, -1.0F, 1.0F);
    const float aim =
        std::clamp(std::asin(sine) / k_radians + between, -maxCameraToFollowAngle, maxCameraToFollowAngle);
    const float share = std::exchange(_hasSwung, true) ? DampedShare(swingDamping, deltaTime) : 1;
    _cameraToFollowAngle += (aim - _cameraToFollowAngle) * share;
}

// The camera's position before cameraHeightOffset is added.
Vector3 TwoTargetsComposer::CameraPosition(Vector3 lookAt) const
{
    const Vector3 away = Normalized(_dampedFollowTargetPosition - lookAt);
    return _dampedFollowTargetPosition + Yaw(_cameraToFollowAngle) * away * distanceToFollowTarget;
}

void TwoTargetsSideViewComposer::MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime)
{
    Vector3 follow;
    Vector3 lookAt;
    if (!FindTargets(camera, follow, lookAt))
        return;
    const auto damp = [&](Vector3& damped, Vector3 target) {
        if (deltaTime >= 0)
            damped = damped + Damp(target - damped, targetDamping, deltaTime);
        else
            damped = target;
        damped = KeepWithin(damped, target, maxDistanceToDampedPosition);
    };
    damp(_dampedFollowTargetPosition, follow);
    damp(_dampedLookAtTargetPosition, lookAt);

    const Vector3 way = _dampedLookAtTargetPosition - _dampedFollowTargetPosition;
    if (Length(way) > k_almostZero)
        _direction = Unit(way);
    const float distance = std::max(
        minDistanceTargetsLine, Length(way) / 2 * std::cos(turn * k_radians) / std::tan(targetAngle * k_radians));
    const Vector3 toCamera = Yaw(90 - turn) * _direction * distance;
    state.pose.position = _dampedFollowTargetPosition + way * 0.5F + toCamera + Vector3{0, cameraHeightOffset, 0};
    state.pose.rotation = LookRotation(toCamera * -1) * Pitch(cameraXAngle);
}

} // namespace Platform
