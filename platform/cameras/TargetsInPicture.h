#pragma once

#include "platform/cameras/CameraBody.h"

#include <array>
#include <span>

namespace Platform
{

// Steps aside and back from where the body before it has placed the camera, until both targets are seen whole. Leaves a
// picture alone that shows them anyway.
class TargetsInPicture : public CameraBody
{
public:
    float pictureAspect = 9.0F / 16; // of the narrowest picture that has the camera's own field of view
    float margin = 0.02F;            // that each side always keeps, as a share of the picture's width
    float comfort = 0.04F;           // that it gets in time
    float damping = 1;               // seconds
    float fallDamping = 0.2F;        // of the room for who begins to lie

    // The size of a target, from its own place.
    float bottom = -1;
    float top = 1;
    float halfWidth = 0.6F;
    // Beyond that, and away from the other one.
    float reach = 0.2F;
    float lungeReach = 0.5F; // of the one who has just felled the other
    float lyingReach = 0.9F;
    bool isFollowLying = false;
    bool isLookAtLying = false;

    void MutateCameraState(CameraState& state, const VirtualCamera& camera, float deltaTime) override;

private:
    struct Step
    {
        float aside = 0; // to the right
        float back = 0;
    };
    using Targets = std::array<Vector3, 2>;
    using Outline = std::array<Vector3, 16>;

    void MakeRoom(float deltaTime);
    Outline See(const Targets& targets, const Pose& camera) const;
    // The nearest step to that one from which all points are seen. The slope is that of the picture's sides.
    static Step Show(std::span<const Vector3> points, float slope, Step step);

    Step _step;
    std::array<float, 2> _reaches{}; // of both targets, away from each other
};

} // namespace Platform
