#include "platform/cameras/TargetsInPicture.h"

#include "platform/cameras/VirtualCamera.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Platform
{
namespace
{

float ShareOf(float damping, float deltaTime) { return deltaTime >= 0 ? DampedShare(damping, deltaTime) : 1; }

} // namespace

void TargetsInPicture::MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime)
{
    if (!camera.follow || !camera.lookAt)
        return;
    MakeRoom(deltaTime);
    const Outline points = See({camera.follow->WorldPosition(), camera.lookAt->WorldPosition()}, state.pose);
    const float slope = std::tan(state.fieldOfView * std::numbers::pi_v<float> / 360) * pictureAspect;
    const Step wanted = Show(points, slope * (1 - 2 * comfort), {});
    const float share = ShareOf(damping, deltaTime);
    _step.aside += (wanted.aside - _step.aside) * share;
    _step.back += (wanted.back - _step.back) * share;
    _step = Show(points, slope * (1 - 2 * margin), _step);
    state.pose.position = state.pose * Vector3{_step.aside, 0, -_step.back};
}

void TargetsInPicture::MakeRoom(float deltaTime)
{
    const std::array isLying{isFollowLying, isLookAtLying};
    for (std::size_t i = 0; i < isLying.size(); ++i)
    {
        const float wanted = isLying.at(i) ? lyingReach : isLying.at(1 - i) ? lungeReach : reach;
        float& current = _reaches.at(i);
        current += (wanted - current) * ShareOf(wanted > current ? fallDamping : damping, deltaTime);
    }
}

TargetsInPicture::Outline TargetsInPicture::See(const Targets& targets, const Pose& camera) const
{
    const Pose toCamera = camera.Inverse();
    Outline points;
    auto point = points.begin();
    for (std::size_t i = 0; i < targets.size(); ++i)
    {
        const Vector3 place = targets.at(i);
        const Vector3 way = place - targets.at(1 - i);
        const float length = Length(way);
        const Vector3 end = length > 0 ? place + way * (_reaches.at(i) / length) : place;
        for (const Vector3 middle : {place, end})
            for (const float height : {bottom, top})
                for (const float side : {-halfWidth, halfWidth})
                    *point++ = toCamera * (middle + Vector3{0, height, 0}) + Vector3{side, 0, 0};
    }
    return points;
}

TargetsInPicture::Step TargetsInPicture::Show(std::span<const Vector3> points, float slope, Step step)
{
    float right = -INFINITY; // how far the points extend beyond each side of the frustum
    float left = -INFINITY;
    for (const Vector3 point : points)
    {
        right = std::max(right, point.x - slope * point.z);
        left = std::max(left, -point.x - slope * point.z);
    }
    step.back = std::max(step.back, (right + left) / (2 * slope));
    const float room = slope * step.back;
    step.aside = std::min(std::max(step.aside, right - room), room - left);
    return step;
}

} // namespace Platform
