#pragma once

#include "fighters/Solid.h"
#include "platform/figure/FigureClip.h"

#include <array>

namespace Art
{

constexpr Vector3 k_blade{0.57F, 0, 0.82F};
constexpr Vector3 k_backOfHand{0, 1, 0};

// How a fighter stands at one moment, on the usual body: places are metres from between its feet, z leads to the
// opponent, turns are degrees. Left comes first.
struct Pose
{
    struct Hand
    {
        Vector3 place;                     // of the wrist
        Vector3 elbow = {0.6F, -1, -0.3F}; // where it points, mirrored for the left arm
        float roll = 0;                    // 0: the palm looks to the other hand; 90: to the floor
        float bend = 0;                    // of the wrist, towards the palm
        // Instead of roll and bend: where what it holds shall point, and which way that lies in the right hand (x along
        // the fingers, y out of the back, z past the thumb). Blades lie aslant.
        Vector3 point;
        Vector3 held = k_blade;
        float fist = 1; // 0: open
    };
    struct Foot
    {
        Vector3 place;                // of the ankle, which is 0.085 above the sole
        float yaw = 0;                // outwards
        float pitch = 0;              // toes down
        Vector3 knee = {0.25F, 0, 1}; // where it points, mirrored for the left leg
    };
    struct Face
    {
        float mouth = 0.12F; // how far open
        float smile = 1;     // width
        float joy = 0;       // 1 raises the mouth's corners, and closed eyes; -1 draws them down
        float eyes = 0.8F;
        float anger = 1;
    };

    Vector3 hips = {0, 0.86F, 0};
    Vector3 hipsTurn;
    Vector3 chestTurn; // on top of the hips
    Vector3 look;      // the head, whatever the body does
    std::array<Hand, 2> hands;
    std::array<Foot, 2> feet;
    Face face;
    float handSize = 1; // of the fist that strikes, at the blow
};

// The same on the other side.
Pose Mirrored(const Pose& pose);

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
