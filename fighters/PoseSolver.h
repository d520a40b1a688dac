#pragma once

#include "fighters/Pose.h"
#include "platform/figure/FigureClip.h"

#include <array>

namespace Art
{

// A pose after inverse kinematics (IK): each joint's rotation in the figure's space, relative to the upright pose.
struct SolvedPose
{
    std::array<Platform::Quaternion, Platform::k_jointCount> turns;
    std::array<Vector3, Platform::k_jointCount> scales;
    Vector3 hips; // position
    std::array<Vector3, 2> feet;
    std::array<Vector3, 2> knees;
};

// Rotates a hand together with its fingers and what it holds. Side 0 is the left one.
void TurnHand(SolvedPose& bent, std::size_t side, const Platform::Quaternion& turn);

// Solves poses by inverse kinematics (IK), for the reference body on which clips are made.
class PoseSolver
{
public:
    explicit PoseSolver(const Platform::Skeleton& skeleton);

    SolvedPose Bend(const Pose& pose) const;
    // How far to interpolate, from 0 to 1: hips and chest lead, limbs follow. Limbs swing from their joints. Feet that
    // stand in both poses step one after the other. The waiting foot stays planted while the battle moves the fighter.
    struct Shares
    {
        float body = 0;
        float limbs = 0;
        float time = 0;
        Vector3 floorFrom; // the fighter's positions in both poses, relative to the current one
        Vector3 floorTo;
    };
    SolvedPose Between(const SolvedPose& from, const SolvedPose& to, const Shares& shares) const;
    // A clip's keyframe: a key for each joint.
    std::array<Platform::FigureClip::Key, Platform::k_jointCount> Keys(const SolvedPose& bent) const;

    // A clip of a single keyframe.
    std::shared_ptr<const Platform::FigureClip> ClipOf(const Pose& pose) const;

    Vector3 PlaceOf(const SolvedPose& bent, Platform::Joint joint) const;
    Platform::Joint ParentOf(Platform::Joint joint) const; // the hips are their own parent

private:
    static void BendHead(SolvedPose& bent, const Pose& pose);
    void BendArm(SolvedPose& bent, int side, const Pose::Hand& hand) const;
    static std::pair<float, Platform::Quaternion>
    Grip(const Pose::Hand& hand, Vector3 point, const Platform::Quaternion& straight);
    static void CloseHand(SolvedPose& bent, int side, float fist);
    void StandOn(SolvedPose& bent, int side, const Pose::Foot& foot) const;
    void StepBetween(SolvedPose& bent, const SolvedPose& from, const SolvedPose& to, const Shares& shares) const;
    void BendLeg(SolvedPose& bent, int side, Vector3 foot, Vector3 knee) const;

    std::array<Vector3, Platform::k_jointCount> _upright; // positions in the upright pose
    std::array<Platform::Joint, Platform::k_jointCount> _parents;
    float _legLength;
};

} // namespace Art
