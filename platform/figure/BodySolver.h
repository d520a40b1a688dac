#pragma once

#include "platform/figure/Skeleton.h"

#include <array>

namespace Platform
{

// Inverse kinematics: bends a posture so that hands, feet and hips reach given places. Works on plain arrays in the
// figure's space, without scene objects.
class BodySolver
{
public:
    enum Part : std::uint8_t
    {
        Body,
        LeftHand,
        RightHand,
        LeftFoot,
        RightFoot,
        PartCount
    };
    struct Effector
    {
        Vector3 position;    // position of the hips, wrist or ankle
        Quaternion rotation; // rotation of the same bone, applied after the position
        float positionWeight = 0;
        float rotationWeight = 0;
    };

    std::array<Effector, PartCount> effectors;

    // The joint that an effector moves.
    static Joint JointOf(Part part);

    // Removes all targets.
    void Reset() { effectors = {}; }
    // If a hand can't reach its target, chest and hips follow it, while the feet stay where they are.
    void Solve(const Skeleton& skeleton, std::span<BonePose> posture);

private:
    Vector3 Place(int bone) const { return _bones[static_cast<std::size_t>(bone)].origin; }
    Quaternion Rotation(int bone) const;
    void Weigh(const Skeleton& skeleton);
    void MoveBody(const Skeleton& skeleton, std::span<BonePose> posture);
    void Reach(const Skeleton& skeleton, std::span<BonePose> posture, Part part, Vector3 target);

    std::vector<Matrix> _bones; // a member so that Solve reuses its memory
    std::array<float, PartCount> _weights{};
};

// Turns the head, and a little of the body, towards a place.
class LookSolver
{
public:
    Vector3 target; // in the figure's space
    float weight = 0;
    float bodyWeight = 0.125F; // the share of the turn that spine and chest each take
    float headWeight = 1;
    float headClamp = 0.65F; // 0: the head turns without limit; 1: not at all

    void Solve(const Skeleton& skeleton, std::span<BonePose> posture);
};

} // namespace Platform
