#include "fighters/PoseSolver.h"

#include "fighters/SecondaryMotion.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

constexpr float k_degree = std::numbers::pi_v<float> / 180;
constexpr float k_standing = 0.175F; // metres: a foot whose ankle is lower stands on the floor, flat or on its toes

Vector3 Left(Vector3 right) { return {-right.x, right.y, right.z}; }
Quaternion Left(const Quaternion& right) { return {right.x, -right.y, -right.z, right.w}; }

// A coordinate system with x along a limb, and its elbow or knee towards y.
Matrix Space(Vector3 along, Vector3 aside)
{
    const Vector3 x = Unit(along);
    const Vector3 y = Unit(aside - x * Dot(aside, x));
    return {x, y, Cross(x, y), {}};
}
Quaternion Turned(Vector3 fromAlong, Vector3 fromAside, Vector3 toAlong, Vector3 toAside)
{
    return RotationOf(Space(toAlong, toAside)) * RotationOf(Space(fromAlong, fromAside)).Inverse();
}

// Two-bone IK: the position of the elbow or knee. An end that is out of reach is moved nearer.
Vector3 MiddleOf(Vector3 root, Vector3& end, float upper, float lower, Vector3 pole)
{
    Vector3 way = end - root;
    const float length = std::clamp(Length(way), std::abs(upper - lower) + 0.02F, (upper + lower) * 0.998F);
    way = Unit(way);
    end = root + way * length;
    const float along = (upper * upper - lower * lower + length * length) / (2 * length);
    return root + way * along +
           Unit(pole - way * Dot(pole, way)) * std::sqrt(std::max(upper * upper - along * along, 0.0F));
}

// How firmly a foot stands, by its ankle's height: 1 on the floor, 0 in the air.
float Standing(float height) { return std::clamp((k_standing + 0.12F - height) / 0.12F, 0.0F, 1.0F); }

// A standing foot that a leg doesn't reach is dragged along the floor, not lifted off it.
Vector3 Dragged(Vector3 foot, Vector3 hip, float leg)
{
    const Vector3 way{foot.x - hip.x, 0, foot.z - hip.z};
    const float height = hip.y - foot.y;
    const float farthest = std::sqrt(std::max(leg * leg - height * height, 0.0F));
    const float share = std::min(farthest / std::max(Length(way), 1e-4F), 1.0F);
    return foot - way * ((1 - share) * Standing(foot.y));
}

constexpr std::size_t At(Joint joint) { return Index(joint); }
// Returns `left` for side 0, and `right` for side 1.
constexpr Joint On(int side, Joint left, Joint right) { return side == 0 ? left : right; }

} // namespace

void TurnHand(SolvedPose& bent, std::size_t side, const Quaternion& turn)
{
    for (const auto& [left, right] :
         {std::pair(Joint::LeftHand, Joint::RightHand),
          {Joint::LeftFingers, Joint::RightFingers},
          {Joint::LeftFingertips, Joint::RightFingertips},
          {Joint::LeftThumb, Joint::RightThumb}})
    {
        Quaternion& own = bent.turns[At(side == 0 ? left : right)];
        own = turn * own;
    }
}

PoseSolver::PoseSolver(const Skeleton& skeleton) : _legLength(skeleton.LegLength())
{
    std::vector<Matrix> places(skeleton.Size());
    ToFigure(skeleton, skeleton.Upright(), places);
    for (std::size_t i = 0; i < k_jointCount; i++)
    {
        const int bone = skeleton.Find(static_cast<Joint>(i));
        _parents[i] = static_cast<Joint>(i);
        if (bone < 0)
            continue;
        _upright[i] = places[static_cast<std::size_t>(bone)].origin;
        const int parent = skeleton.Bones()[static_cast<std::size_t>(bone)].parent;
        for (std::size_t k = 0; parent >= 0 && k < k_jointCount; k++)
            if (skeleton.Find(static_cast<Joint>(k)) == parent)
                _parents[i] = static_cast<Joint>(k);
    }
}

Joint PoseSolver::ParentOf(Joint joint) const { return _parents[At(joint)]; }

Vector3 PoseSolver::PlaceOf(const SolvedPose& bent, Joint joint) const
{
    if (joint == Joint::Hips)
        return bent.hips;
    const Joint parent = ParentOf(joint);
    return PlaceOf(bent, parent) + bent.turns[At(parent)] * (_upright[At(joint)] - _upright[At(parent)]);
}

void PoseSolver::BendLeg(SolvedPose& bent, int side, Vector3 foot, Vector3 knee) const
{
    const Joint thigh = On(side, Joint::LeftThigh, Joint::RightThigh);
    const Joint shin = On(side, Joint::LeftShin, Joint::RightShin);
    const Joint ankle = On(side, Joint::LeftFoot, Joint::RightFoot);
    const Vector3 upper = _upright[At(shin)] - _upright[At(thigh)];
    const Vector3 lower = _upright[At(ankle)] - _upright[At(shin)];
    const Vector3 root = PlaceOf(bent, thigh);
    foot = Dragged(foot, root, (Length(upper) + Length(lower)) * 0.99F);
    const Vector3 middle = MiddleOf(root, foot, Length(upper), Length(lower), knee);
    const Vector3 aside = Unit(foot - root);
    const Vector3 pole = knee - aside * Dot(knee, aside);
    constexpr Vector3 k_front{0, 0, 1};
    bent.turns[At(thigh)] = Turned(upper, k_front, middle - root, pole);
    bent.turns[At(shin)] = Turned(lower, k_front, foot - middle, pole);
    bent.feet[static_cast<std::size_t>(side)] = foot;
    bent.knees[static_cast<std::size_t>(side)] = knee;
}

SolvedPose PoseSolver::Bend(const Pose& pose) const
{
    SolvedPose bent;
    bent.scales.fill({1, 1, 1});
    bent.hips = pose.hips;
    const Quaternion hips = Quaternion::FromDegrees(pose.hipsTurn);
    bent.turns.fill(hips);
    bent.turns[At(Joint::Spine)] = hips * Quaternion::FromDegrees(pose.chestTurn * 0.45F);
    bent.turns[At(Joint::Chest)] = hips * Quaternion::FromDegrees(pose.chestTurn);
    BendHead(bent, pose);
    for (const int side : {0, 1})
    {
        const auto i = static_cast<std::size_t>(side);
        BendArm(bent, side, pose.hands[i]);
        // The hand that reaches farthest is the one that strikes.
        const auto reach = [](const Pose::Hand& hand) { return hand.place.z + hand.place.y * 0.5F; };
        if (reach(pose.hands[i]) + 0.05F >= reach(pose.hands[1 - i]))
            bent.scales[At(On(side, Joint::LeftHand, Joint::RightHand))] = Vector3{1, 1, 1} * pose.handSize;
        StandOn(bent, side, pose.feet[i]);
    }
    return bent;
}

void PoseSolver::BendHead(SolvedPose& bent, const Pose& pose)
{
    const Quaternion head = Quaternion::FromDegrees(pose.look);
    bent.turns[At(Joint::Neck)] = Mix(bent.turns[At(Joint::Chest)], head, 0.4F);
    for (const Joint joint :
         {Joint::Head, Joint::LeftEye, Joint::RightEye, Joint::Tail0, Joint::Tail1, Joint::Tail2, Joint::Tail3})
        bent.turns[At(joint)] = head;
    const Pose::Face& face = pose.face;
    for (const Joint eye : {Joint::LeftEye, Joint::RightEye})
        bent.scales[At(eye)] = {1, face.eyes, 1};
    // Angry brows come down and lean inwards.
    const Quaternion frown = Quaternion::FromDegrees({2.5F * face.anger, 0, 9 * (face.anger - 1)});
    bent.turns[At(Joint::LeftBrow)] = head * Left(frown);
    bent.turns[At(Joint::RightBrow)] = head * frown;

    const float jaw = (17 - 4 * face.mouth) * face.mouth; // degrees; even wide open, the mouth ends above the chin
    const Quaternion corner = Quaternion::FromDegrees({0.3F * jaw - 7 * face.joy, 16 * (face.smile - 0.85F), 0});
    bent.turns[At(Joint::Mouth)] = head * Quaternion::FromDegrees({jaw, 0, 0});
    bent.turns[At(Joint::LeftMouth)] = head * Left(corner);
    bent.turns[At(Joint::RightMouth)] = head * corner;
    for (const Joint lid : {Joint::LeftLid, Joint::RightLid})
        bent.turns[At(lid)] = head * Quaternion::FromDegrees({-8 * face.joy, 0, 0});
}

void PoseSolver::BendArm(SolvedPose& bent, int side, const Pose::Hand& hand) const
{
    const bool isLeft = side == 0;
    const auto mirror = [isLeft](const auto& own) { return isLeft ? Left(own) : own; };
    const Joint shoulder = On(side, Joint::LeftShoulder, Joint::RightShoulder);
    const Joint arm = On(side, Joint::LeftArm, Joint::RightArm);
    const Joint forearm = On(side, Joint::LeftForearm, Joint::RightForearm);
    const Joint wrist = On(side, Joint::LeftHand, Joint::RightHand);
    const Quaternion chest = bent.turns[At(Joint::Chest)];
    const Vector3 out = mirror(Vector3{1, 0, 0});

    // The shoulder follows the arm a little.
    bent.turns[At(shoulder)] = chest;
    const Vector3 reach = chest.Inverse() * (hand.place - PlaceOf(bent, arm));
    const float share = 0.16F * std::min(Length(reach) / 0.45F, 1.0F);
    bent.turns[At(shoulder)] =
        chest * Mix(Quaternion(), Platform::TurnBetween(Unit(out + Vector3{0, -0.5F, 0.3F}), reach), share);

    const Vector3 root = PlaceOf(bent, arm);
    Vector3 end = hand.place;
    const float upper = Length(_upright[At(forearm)] - _upright[At(arm)]);
    const float lower = Length(_upright[At(wrist)] - _upright[At(forearm)]);
    const Vector3 pole = chest * mirror(hand.elbow);
    const Vector3 elbow = MiddleOf(root, end, upper, lower, pole);
    // In the upright pose, elbows point backwards.
    constexpr Vector3 k_back{0, 0, -1};
    const Vector3 way = Unit(end - root);
    const Vector3 aside = pole - way * Dot(pole, way);
    bent.turns[At(arm)] = Turned(out, k_back, elbow - root, aside);
    const Quaternion straight = Turned(out, k_back, end - elbow, aside);

    const auto [roll, bend] = Grip(hand, mirror(hand.point), mirror(straight));
    const auto rolled = [&](float degrees) { return straight * mirror(Quaternion::FromDegrees({degrees, 0, 0})); };
    bent.turns[At(forearm)] = rolled(roll * 0.5F);
    bent.turns[At(wrist)] = rolled(roll) * mirror(bend);
    CloseHand(bent, side, hand.fist);
}

// Returns the forearm's roll and the wrist's bend with which the held object points along `point`. `straight` is the
// forearm's orientation without any roll. All are given as for the right arm.
std::pair<float, Quaternion> PoseSolver::Grip(const Pose::Hand& hand, Vector3 point, const Quaternion& straight)
{
    if (point == Vector3())
        return {hand.roll, Quaternion::FromDegrees({0, 0, -hand.bend})};
    // Finds the roll that bends the wrist least.
    const Vector3 wanted = Unit(point);
    const Vector3 held = Unit(hand.held);
    std::pair<float, Quaternion> grip;
    float best = -2;
    for (float degrees = -120; degrees <= 120; degrees += 10)
    {
        const Quaternion rest = straight * Quaternion::FromDegrees({degrees, 0, 0});
        const float along = Dot(rest * held, wanted) - std::abs(degrees - 30) * 0.003F;
        if (along <= best)
            continue;
        best = along;
        grip = {degrees, TurnBetween(held, rest.Inverse() * wanted)};
    }
    return grip;
}

void PoseSolver::CloseHand(SolvedPose& bent, int side, float fist)
{
    const Quaternion hand = bent.turns[At(On(side, Joint::LeftHand, Joint::RightHand))];
    const auto turn = [&](Joint left, Joint right, Vector3 degrees) {
        const Quaternion own = Quaternion::FromDegrees(degrees);
        bent.turns[At(On(side, left, right))] = hand * (side == 0 ? Left(own) : own);
    };
    turn(Joint::LeftFingers, Joint::RightFingers, {0, 0, -86 * fist - 8});
    turn(Joint::LeftFingertips, Joint::RightFingertips, {0, 0, -178 * fist - 8});
    turn(Joint::LeftThumb, Joint::RightThumb, {30 * fist, 48 * fist, -62 * fist});
}

void PoseSolver::StandOn(SolvedPose& bent, int side, const Pose::Foot& foot) const
{
    BendLeg(bent, side, foot.place, side == 0 ? Left(foot.knee) : foot.knee);
    // A foot that is a little above the floor stands on its ball, with the heel raised.
    float pitch = foot.pitch;
    const bool stands = foot.place.y < k_standing && foot.pitch == 0;
    if (stands)
        pitch = std::max(std::asin(std::clamp((foot.place.y - 0.04F) / 0.128F, 0.0F, 1.0F)) / k_degree - 20.6F, 0.0F);
    const Quaternion yaw = Quaternion::FromDegrees({0, side == 0 ? -foot.yaw : foot.yaw, 0});
    const Quaternion sole = yaw * Quaternion::FromDegrees({pitch, 0, 0});
    bent.turns[At(On(side, Joint::LeftFoot, Joint::RightFoot))] = sole;
    bent.turns[At(On(side, Joint::LeftToes, Joint::RightToes))] = stands ? yaw : sole;
}

void PoseSolver::StepBetween(SolvedPose& bent, const SolvedPose& from, const SolvedPose& to, const Shares& shares) const
{
    constexpr float k_step = 0.06F; // metres; feet with a shorter way stay on the floor
    const Vector3 way =
        to.feet[0] + to.feet[1] + shares.floorTo * 2 - from.feet[0] - from.feet[1] - shares.floorFrom * 2;
    for (const int side : {0, 1})
    {
        const auto i = static_cast<std::size_t>(side);
        bent.knees[i] = Mix(from.knees[i], to.knees[i], shares.body);
        bent.feet[i] = PlaceOf(bent, On(side, Joint::LeftFoot, Joint::RightFoot));
        const float height = std::max(from.feet[i].y, to.feet[i].y);
        const float standing = Standing(height);
        if (standing <= 0)
            continue;
        const Vector3 start = from.feet[i] + shares.floorFrom;
        const Vector3 end = to.feet[i] + shares.floorTo;
        const float step = Length(Vector2{end.x - start.x, end.z - start.z});
        // The foot that is ahead in the direction of travel steps first.
        const bool isFirst = Dot(from.feet[i] - from.feet[1 - i], way) > 0;
        float time = shares.time;
        if (step > k_step)
            time = std::clamp(isFirst ? time / 0.65F : (time - 0.35F) / 0.65F, 0.0F, 1.0F);
        const float share = time * time * (3 - 2 * time);
        Vector3 place = Mix(start, end, share);
        if (step > k_step)
            place.y += std::min(step * 0.3F, 0.12F) * std::sin(time * std::numbers::pi_v<float>);
        const auto foot = At(On(side, Joint::LeftFoot, Joint::RightFoot));
        const auto toes = At(On(side, Joint::LeftToes, Joint::RightToes));
        const Quaternion sole = Slerp(from.turns[foot], to.turns[foot], share);
        const Quaternion tip = Slerp(from.turns[toes], to.turns[toes], share);
        BendLeg(bent, side, Mix(bent.feet[i], place, standing), bent.knees[i]);
        bent.turns[foot] = sole;
        bent.turns[toes] = tip;
    }
}

SolvedPose PoseSolver::Between(const SolvedPose& from, const SolvedPose& to, const Shares& shares) const
{
    SolvedPose bent;
    bent.hips = Mix(from.hips, to.hips, shares.body);
    const auto own = [this](const SolvedPose& of, std::size_t i) {
        const std::size_t parent = At(_parents[i]);
        return parent == i ? of.turns[i] : of.turns[parent].Inverse() * of.turns[i];
    };
    const auto shareOf = [&](Joint joint) {
        switch (joint)
        {
        case Joint::LeftForearm:
        case Joint::RightForearm:
        case Joint::LeftHand:
        case Joint::RightHand:
        case Joint::LeftShin:
        case Joint::RightShin:
            return shares.limbs;
        case Joint::Chest:
        case Joint::LeftShoulder:
        case Joint::RightShoulder:
        case Joint::LeftArm:
        case Joint::RightArm:
            return (shares.body + shares.limbs) / 2;
        default:
            return shares.body;
        }
    };
    // Parents come before their children, so a child can use its parent's new rotation.
    for (std::size_t i = 0; i < k_jointCount; i++)
    {
        const float share = shareOf(static_cast<Joint>(i));
        const Quaternion turn = Slerp(own(from, i), own(to, i), share);
        const std::size_t parent = At(_parents[i]);
        bent.turns[i] = parent == i ? turn : bent.turns[parent] * turn;
        bent.scales[i] = Mix(from.scales[i], to.scales[i], share);
    }
    StepBetween(bent, from, to, shares);
    return bent;
}

std::array<FigureClip::Key, k_jointCount> PoseSolver::Keys(const SolvedPose& bent) const
{
    std::array<FigureClip::Key, k_jointCount> keys;
    for (std::size_t i = 0; i < k_jointCount; i++)
    {
        const std::size_t parent = At(_parents[i]);
        keys[i].rotation = parent == i ? bent.turns[i] : bent.turns[parent].Inverse() * bent.turns[i];
        keys[i].scale = bent.scales[i];
    }
    keys[At(Joint::Hips)].offset = (bent.hips - _upright[At(Joint::Hips)]) * (1 / _legLength);
    return keys;
}

std::shared_ptr<const FigureClip> PoseSolver::ClipOf(const Pose& pose) const
{
    std::vector<Joint> joints;
    for (std::size_t i = 0; i < k_jointCount; i++)
        joints.push_back(static_cast<Joint>(i));
    SolvedPose bent = Bend(pose);
    SecondaryMotion swing(*this);
    for (int tick = 0; tick < 60; tick++) // until hair and clothes are at rest
        swing.Step(bent, {}, 0);
    const auto keys = Keys(bent);
    return std::make_shared<const FigureClip>(
        std::move(joints), std::vector<FigureClip::Key>(keys.begin(), keys.end()));
}

} // namespace Art
