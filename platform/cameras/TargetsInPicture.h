#pragma once

#include "platform/cameras/CameraBody.h"

#include <array>
#include <span>

namespace Platform
{

// Moves the camera sideways and back from where the previous CameraBody has placed it, until both targets are fully in
// view. Does nothing if they already are.
class TargetsInPicture : public CameraBody
{
public:
    float pictureAspect = 9.0F / 16; // width / height; narrower screens show the same width (see CameraAspect)
    float margin = 0.02F;            // always free on each side, as a share of the picture's width
    float comfort = 0.04F;           // free on each side once the damping has settled
    float damping = 1;               // seconds
    float fallDamping = 0.2F;        // seconds, for the extra extent of a target that falls down

    // The extent of a target, relative to its position.
    float bottom = -1;
    float top = 1;
    float halfWidth = 0.6F;
    // Additional extent, away from the other target.
    float reach = 0.2F;
    float lungeReach = 0.5F; // reach while the other target is down
    float lyingReach = 0.9F;
    bool isFollowLying = false;
    bool isLookAtLying = false;

    void MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime) override;

private:
    struct Step
    {
        float aside = 0; // movement to the right, in world units
        float back = 0;
    };
    using Targets = std::array<Vector3, 2>;
    using Outline = std::array<Vector3, 16>;

    void MakeRoom(float deltaTime);
    Outline See(const Targets& targets, const Pose& camera) const;
    // Changes the step as little as possible, so that all points are in view after it. `slope` is that of the frustum's
    // sides.
    static Step Show(std::span<const Vector3> points, float slope, Step step);

    Step _step;
    std::array<float, 2> _reaches{}; // how far each target extends away from the other one
};

} // namespace Platform
