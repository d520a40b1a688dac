#include "platform/figure/BodySolver.h"

#include "platform/scene/Turning.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Platform
{
namespace
{

struct Limb
{
    Joint upper;
    Joint lower;
    Joint end;
    Vector3 bend; // the direction in which a straight limb bends its elbow or knee, in the upright pose
};

constexpr std::array<Limb, BodySolver::PartCount> k_limbs{
    {{Joint::Hips, Joint::Hips, Joint::Hips, {}},
     {Joint::LeftArm, Joint::LeftForearm, Joint::LeftHand, {0, -0.4F, -1}},
     {Joint::RightArm, Joint::RightForearm, Joint::RightHand, {0, -0.4F, -1}},
     {Joint::LeftThigh, Joint::LeftShin, Joint::LeftFoot, {0, 0, 1}},
     {Joint::RightThigh, Joint::RightShin, Joint::RightFoot, {0, 0, 1}}}};

constexpr float k_stretch = 0.999F; // share of the full length; fully straight limbs would snap when they bend again

// Turns a bone by a rotation in the figure's space. `parent` is the parent bone's rotation in the same space.
void TurnBone(BonePose& pose, const Quaternion& parent, const Quaternion& turn)
{
    pose.rotation = parent.Inverse() * turn * parent * pose.rotation;
}

} // namespace

Joint BodySolver::JointOf(Part part) { return k_limbs[part].end; }

Quaternion BodySolver::Rotation(int bone) const
{
    return bone < 0 ? Quaternion() : RotationOf(_bones[static_cast<std::size_t>(bone)]);
}

// Fades out targets that are far out of reach, so that a blow that hits nobody looks as it does in the clip.
void BodySolver::Weigh(const Skeleton& skeleton)
{
    constexpr float k_tried = 0.3F; // leg lengths beyond the reach; full weight up to here
    constexpr float k_hopeless = 0.7F;
    for (const Part part : {Body, LeftHand, RightHand, LeftFoot, RightFoot})
    {
        _weights[part] = effectors[part].positionWeight;
        const int upper = skeleton.Find(k_limbs[part].upper);
        const int lower = skeleton.Find(k_limbs[part].lower);
        const int end = skeleton.Find(k_limbs[part].end);
        if (part == Body || upper < 0 || lower < 0 || end < 0)
            continue;
        const float reach = Length(Place(lower) - Place(upper)) + Length(Place(end) - Place(lower));
        const float missing = (Length(effectors[part].position - Place(upper)) - reach) / skeleton.LegLength();
        _weights[part] *= std::clamp((k_hopeless - missing) / (k_hopeless - k_tried), 0.0F, 1.0F);
    }
}

void BodySolver::Solve(const Skeleton& skeleton, std::span<BonePose> posture)
{
    _bones.resize(skeleton.Size());
    ToFigure(skeleton, posture, _bones);
    Weigh(skeleton);

    // Feet without a target of their own stay where they are, however the body moves.
    std::array<Vector3, PartCount> targets;
    for (const Part part : {LeftHand, RightHand, LeftFoot, RightFoot})
    {
        const int end = skeleton.Find(k_limbs[part].end);
        if (end >= 0)
            targets[part] = Mix(Place(end), effectors[part].position, _weights[part]);
    }
    const int hips = skeleton.Find(Joint::Hips);
    const Vector3 before = hips < 0 ? Vector3() : Place(hips);
    MoveBody(skeleton, posture);
    const bool hasMoved = hips >= 0 && Place(hips) != before;
    for (const Part part : {LeftHand, RightHand, LeftFoot, RightFoot})
    {
        const bool isFoot = part == LeftFoot || part == RightFoot;
        if (_weights[part] > 0 || (isFoot && hasMoved))
            Reach(skeleton, posture, part, targets[part]);
    }

    for (const Part part : {Body, LeftHand, RightHand, LeftFoot, RightFoot})
    {
        const int bone = skeleton.Find(k_limbs[part].end);
        const Effector& effector = effectors[part];
        if (bone < 0 || !(effector.rotationWeight > 0))
            continue;
        ToFigure(skeleton, posture, _bones);
        BonePose& pose = posture[static_cast<std::size_t>(bone)];
        const Quaternion parent = Rotation(skeleton.Bones()[static_cast<std::size_t>(bone)].parent);
        pose.rotation =
            Mix(pose.rotation, parent.Inverse() * effector.rotation, std::min(effector.rotationWeight, 1.0F));
    }
}

void BodySolver::MoveBody(const Skeleton& skeleton, std::span<BonePose> posture)
{
    const int hips = skeleton.Find(Joint::Hips);
    const int spine = skeleton.Find(Joint::Spine);
    if (hips < 0)
        return;
    Vector3 shift = (effectors[Body].position - Place(hips)) * _weights[Body];

    // By how much, and in which direction, the hands miss their targets.
    Vector3 pull;
    for (const Part part : {LeftHand, RightHand})
    {
        const int upper = skeleton.Find(k_limbs[part].upper);
        const int lower = skeleton.Find(k_limbs[part].lower);
        const int end = skeleton.Find(k_limbs[part].end);
        if (upper < 0 || lower < 0 || end < 0 || !(_weights[part] > 0))
            continue;
        const Vector3 way = effectors[part].position - Place(upper) - shift;
        const float reach = Length(Place(lower) - Place(upper)) + Length(Place(end) - Place(lower));
        const float missing = Length(way) - reach * 0.97F;
        if (missing > 0)
            pull = pull + Unit(way) * (missing * _weights[part]);
    }
    // The body leans by at most half a leg length.
    const float most = skeleton.LegLength() / 2;
    if (const float length = Length(pull); length > most)
        pull = pull * (most / length);
    shift = shift + pull * Vector3{0.6F, 0.3F, 0.6F};

    // Legs don't stretch: the hips move towards feet that have targets.
    for (const Part part : {LeftFoot, RightFoot})
    {
        const int upper = skeleton.Find(k_limbs[part].upper);
        if (upper < 0 || !(_weights[part] > 0))
            continue;
        const Vector3 way = effectors[part].position - Place(upper) - shift;
        const float missing = Length(way) - skeleton.LegLength() * k_stretch;
        if (missing > 0)
            shift = shift + Unit(way) * (missing * _weights[part]);
    }
    if (shift == Vector3() && pull == Vector3())
        return;

    const int parent = skeleton.Bones()[static_cast<std::size_t>(hips)].parent;
    BonePose& pose = posture[static_cast<std::size_t>(hips)];
    pose.position = pose.position + (parent < 0 ? shift : Rotation(parent).Inverse() * shift);
    const int chest = skeleton.Find(Joint::Neck);
    if (spine >= 0 && chest >= 0 && pull != Vector3())
    {
        const Vector3 back = Place(chest) - Place(spine);
        TurnBone(posture[static_cast<std::size_t>(spine)], Rotation(hips), TurnBetween(back, back + pull * 0.6F));
    }
    ToFigure(skeleton, posture, _bones);
}

void BodySolver::Reach(const Skeleton& skeleton, std::span<BonePose> posture, Part part, Vector3 target)
{
    const Limb& limb = k_limbs[part];
    const int upper = skeleton.Find(limb.upper);
    const int lower = skeleton.Find(limb.lower);
    const int end = skeleton.Find(limb.end);
    if (upper < 0 || lower < 0 || end < 0)
        return;
    const Vector3 root = Place(upper);
    const Vector3 toMiddle = Place(lower) - root;
    const Vector3 toEnd = Place(end) - root;
    const float a = Length(toMiddle);
    const float b = Length(toEnd - toMiddle);
    Vector3 way = target - root;
    const float length = std::clamp(Length(way), std::abs(a - b) + 0.01F * (a + b), (a + b) * k_stretch);
    way = Unit(way);

    // The elbow or knee bends to the same side as in the clip, or the natural way if the clip's limb is straight.
    const Quaternion rotation = Rotation(upper);
    const Vector3 along = Unit(toEnd);
    Vector3 side = toMiddle - along * Dot(toMiddle, along);
    const float bent = std::clamp(Length(side) / (0.1F * a), 0.0F, 1.0F);
    if (bent < 1)
    {
        const Vector3 natural = rotation * skeleton.UprightRotation(upper).Inverse() * limb.bend;
        side = Unit(side) * bent + Unit(natural) * (1 - bent);
    }
    side = TurnBetween(along, way) * side;
    side = Unit(side - way * Dot(side, way));
    const float forwards = (a * a - b * b + length * length) / (2 * length);
    const Vector3 middle = way * forwards + side * std::sqrt(std::max(a * a - forwards * forwards, 0.0F));

    const Quaternion first = TurnBetween(toMiddle, middle);
    const Quaternion second = TurnBetween(first * (toEnd - toMiddle), way * length - middle);
    const Quaternion parent = Rotation(skeleton.Bones()[static_cast<std::size_t>(upper)].parent);
    TurnBone(posture[static_cast<std::size_t>(upper)], parent, first);
    TurnBone(posture[static_cast<std::size_t>(lower)], first * rotation, second);
}

void LookSolver::Solve(const Skeleton& skeleton, std::span<BonePose> posture)
{
    const int head = skeleton.Find(Joint::Head);
    if (head < 0 || !(weight > 0))
        return;
    const auto turn = [&](Joint joint, float share, float most) {
        const int bone = skeleton.Find(joint);
        if (bone < 0 || !(share > 0))
            return;
        const Matrix place = ToFigure(skeleton, posture, bone);
        const Quaternion looking = RotationOf(place) * skeleton.UprightRotation(bone).Inverse();
        // Yaw and pitch are applied separately, to keep the head upright.
        const Vector3 forward = looking * Vector3{0, 0, 1};
        const Vector3 wanted = target - ToFigure(skeleton, posture, head).origin;
        const auto yaw = [](Vector3 direction) { return std::atan2(direction.x, direction.z); };
        const auto pitch = [](Vector3 direction) {
            return std::atan2(direction.y, std::hypot(direction.x, direction.z));
        };
        const float sideways = std::remainder(yaw(wanted) - yaw(forward), 2 * std::numbers::pi_v<float>);
        const float up = pitch(wanted) - pitch(forward);
        const Quaternion yawing = Around({0, 1, 0}, std::clamp(sideways * share, -most, most));
        const Vector3 across = Unit(Cross({0, 1, 0}, yawing * forward));
        const Quaternion nodding = Around(across, -std::clamp(up * share, -most, most));
        const int parent = skeleton.Bones()[static_cast<std::size_t>(bone)].parent;
        TurnBone(
            posture[static_cast<std::size_t>(bone)],
            parent < 0 ? Quaternion() : RotationOf(ToFigure(skeleton, posture, parent)), nodding * yawing);
    };
    const float share = std::min(weight, 1.0F);
    constexpr float k_half = std::numbers::pi_v<float> / 2;
    turn(Joint::Spine, share * bodyWeight, k_half);
    turn(Joint::Chest, share * bodyWeight, k_half);
    turn(Joint::Head, share * headWeight, 2 * k_half * (1 - headClamp));
}

} // namespace Platform
