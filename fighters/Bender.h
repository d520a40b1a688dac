#pragma once

#include "fighters/Pose.h"
#include "platform/figure/FigureClip.h"

#include <array>

namespace Art
{

// Joints turned, in the figure's space from its upright pose.
struct Bent
{
    std::array<Platform::Quaternion, Platform::k_jointCount> turns;
    std::array<Vector3, Platform::k_jointCount> scales;
    Vector3 hips; // their place
    std::array<Vector3, 2> feet;
    std::array<Vector3, 2> knees;
};

// With all that it holds. Left is 0.
void TurnHand(Bent& bent, std::size_t side, const Platform::Quaternion& turn);

// Bends bodies: the usual one, on which clips are made.
class Bender
{
public:
    explicit Bender(const Platform::Skeleton& skeleton);

    Bent Bend(const Pose& pose) const;
    // Parts of the way: hips and chest lead, limbs follow. Limbs swing from their joints; feet that stand in both step
    // one after the other, and stay where they are on the floor meanwhile, however the fighter is carried along.
    struct Shares
    {
        float body = 0;
        float limbs = 0;
        float time = 0;
        Vector3 floorFrom; // where the fighter was, as seen from here, and will be
        Vector3 floorTo;
    };
    Bent Between(const Bent& from, const Bent& to, const Shares& shares) const;
    // As a clip has it, in the order of the joints.
    std::array<Platform::FigureClip::Key, Platform::k_jointCount> Keys(const Bent& bent) const;

    // Stands in a pose.
    std::shared_ptr<const Platform::FigureClip> ClipOf(const Pose& pose) const;

    Vector3 PlaceOf(const Bent& bent, Platform::Joint joint) const;
    Platform::Joint ParentOf(Platform::Joint joint) const; // itself for the hips

private:
    static void BendHead(Bent& bent, const Pose& pose);
    void BendArm(Bent& bent, int side, const Pose::Hand& hand) const;
    static std::pair<float, Platform::Quaternion>
    Grip(const Pose::Hand& hand, Vector3 point, const Platform::Quaternion& straight);
    static void CloseHand(Bent& bent, int side, float fist);
    void StandOn(Bent& bent, int side, const Pose::Foot& foot) const;
    void StepBetween(Bent& bent, const Bent& from, const Bent& to, const Shares& shares) const;
    void BendLeg(Bent& bent, int side, Vector3 foot, Vector3 knee) const;

    std::array<Vector3, Platform::k_jointCount> _upright; // places
    std::array<Platform::Joint, Platform::k_jointCount> _parents;
    float _legLength;
};

} // namespace Art
