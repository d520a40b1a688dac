#include "views/entities/BattlerEntityViewElement.h"

#include "platform/scene/Turning.h"

#include <algorithm>
#include <stdexcept>

namespace ZUB
{

using Platform::BodySolver;
using Platform::Joint;
using Platform::Pose;
using Platform::Skeleton;
using enum BattlerElementTransform;

namespace
{

constexpr float k_groundedDistanceThreshold = 0.1F;
constexpr float k_teleportDistance = 0.5F; // metres; beyond that, the fighter was teleported
constexpr float k_groundedTransformDrag = 0.1F;

constexpr std::array<Joint, 11> k_joints{Joint::Hips,      Joint::Chest,    Joint::Head,      Joint::LeftHand,
                                         Joint::RightHand, Joint::LeftHand, Joint::RightHand, Joint::LeftFoot,
                                         Joint::RightFoot, Joint::LeftToes, Joint::RightToes};

bool IsFoot(BattlerElementTransform transform) { return transform >= LeftFoot; }

} // namespace

const std::array<std::string, 11> BattlerElementTags::all{"Root",      "Body",     "Head",      "LeftHand",
                                                          "RightHand", "LeftPalm", "RightPalm", "LeftFoot",
                                                          "RightFoot", "LeftToes", "RightToes"};

BodySolver::Part BattlerElementTags::GetEffector(BattlerElementTransform transform)
{
    switch (transform)
    {
    case Root:
    case Body:
    case Head:
        return BodySolver::Body;
    case LeftHand:
    case LeftPalm:
        return BodySolver::LeftHand;
    case RightHand:
    case RightPalm:
        return BodySolver::RightHand;
    case LeftFoot:
    case LeftToes:
        return BodySolver::LeftFoot;
    case RightFoot:
    case RightToes:
        return BodySolver::RightFoot;
    }
    throw std::out_of_range("transform");
}

void BattlerEntityViewElement::CreateTaggedTransforms(
    std::span<const std::pair<BattlerElementTransform, Pose>> taggedTransforms)
{
    _authoredTransforms.assign(taggedTransforms.begin(), taggedTransforms.end());
    _knownModel = nullptr;
}

BattlerEntityViewElement::TaggedTransform& BattlerEntityViewElement::Find(BattlerElementTransform transform)
{
    if (_knownModel != Figure().GetModel().get())
        FindTaggedTransforms();
    return _taggedTransforms.at(static_cast<std::size_t>(transform));
}

void BattlerEntityViewElement::FindTaggedTransforms()
{
    _knownModel = Figure().GetModel().get();
    _taggedTransforms = {};
    if (!_knownModel)
        return;
    const Skeleton& skeleton = _knownModel->skeleton;
    std::vector<Platform::Matrix> upright(skeleton.Size());
    ToFigure(skeleton, skeleton.Upright(), upright);
    for (std::size_t i = 0; i < _taggedTransforms.size(); ++i)
    {
        TaggedTransform& tagged = _taggedTransforms[i];
        tagged.bone = skeleton.Find(k_joints[i]);
        const auto transform = static_cast<BattlerElementTransform>(i);
        const bool isPalm = transform == LeftPalm || transform == RightPalm;
        if (const int palm = isPalm ? skeleton.Find(BattlerElementTags::all[i]) : -1; palm >= 0)
        {
            tagged.bone = palm;
        }
        else if (tagged.bone >= 0)
        {
            const Platform::Matrix& bone = upright[static_cast<std::size_t>(tagged.bone)];
            const Pose standing{bone.origin, skeleton.UprightRotation(tagged.bone)};
            const float height = IsFoot(transform) ? 0 : bone.origin.y;
            tagged.pose = standing.Inverse() * Pose{{bone.origin.x, height, bone.origin.z}, {}};
        }
    }
    for (const auto& [transform, pose] : _authoredTransforms)
        _taggedTransforms.at(static_cast<std::size_t>(transform)).pose = pose;
}

// The bone's pose in model space, from the current posture.
Pose BattlerEntityViewElement::BonePose(int bone)
{
    const Platform::Matrix place = ToFigure(_knownModel->skeleton, Figure().posture, bone);
    return {place.origin, Platform::RotationOf(place)};
}

Platform::SceneObject& BattlerEntityViewElement::GetTransform(std::string_view transformTag)
{
    const auto found = std::ranges::find(BattlerElementTags::all, transformTag);
    if (found == BattlerElementTags::all.end())
        return Object();
    return GetTransform(static_cast<BattlerElementTransform>(found - BattlerElementTags::all.begin()));
}

Platform::SceneObject& BattlerEntityViewElement::GetTransform(BattlerElementTransform transform)
{
    TaggedTransform& tagged = Find(transform);
    if (tagged.bone < 0)
        return Object();
    if (!tagged.transform)
    {
        tagged.transform = Object().AddChild(BattlerElementTags::all[static_cast<std::size_t>(transform)]);
        tagged.transform->SetLayer(Object().Layer());
    }
    // Recalculated, because the last shown pose may come from a mispredicted tick.
    SetLocalPose(*tagged.transform, BonePose(tagged.bone) * tagged.pose);
    return *tagged.transform;
}

void BattlerEntityViewElement::PlaceTaggedTransforms()
{
    for (const TaggedTransform& tagged : _taggedTransforms)
        if (tagged.transform)
        {
            const Platform::Matrix& bone = Figure().Place(tagged.bone);
            SetLocalPose(*tagged.transform, Pose{bone.origin, Platform::RotationOf(bone)} * tagged.pose);
        }
}

Pose BattlerEntityViewElement::GetTransformPose(BattlerElementTransform transform)
{
    const TaggedTransform& tagged = Find(transform);
    return tagged.bone < 0 ? _pose : _pose * BonePose(tagged.bone) * tagged.pose;
}

void BattlerEntityViewElement::ResetFullBodyBipedIK(std::span<const BattlerElementTransform> keptGroundTransforms)
{
    _pose = GetPose(Object());
    _fullBodyBipedIK.Reset();
    std::erase_if(_groundedTransforms, [&](const GroundedTransform& grounded) {
        return std::ranges::find(keptGroundTransforms, grounded.transform) == keptGroundTransforms.end();
    });
}

void BattlerEntityViewElement::SetTransformTarget(
    BattlerElementTransform transform, const Pose& target, float weight, float rotationWeight)
{
    const TaggedTransform& tagged = Find(transform);
    const BodySolver::Part part = BattlerElementTags::GetEffector(transform);
    const int moved = tagged.bone < 0 ? -1 : _knownModel->skeleton.Find(BodySolver::JointOf(part));
    if (moved < 0)
        return;
    // The target is meant for the attachment point, not for the bone that the effector moves.
    const Pose offset =
        (tagged.bone == moved ? Pose() : BonePose(moved).Inverse() * BonePose(tagged.bone)) * tagged.pose;
    const auto [position, rotation] = _pose.Inverse() * target * offset.Inverse();
    _fullBodyBipedIK.effectors[part] = {position, rotation, weight, rotationWeight};
}

void BattlerEntityViewElement::KeepDistance(const Pose& target, float room, float weight)
{
    constexpr float k_farthest = 0.6F; // metres that the hips may be moved behind the fighter's simulated position
    const TaggedTransform& body = Find(Root);
    if (body.bone < 0)
        return;
    const float ahead = (_pose.Inverse() * target).position.z;
    const float place = BonePose(body.bone).position.z;
    constexpr float k_same = 0.01F;
    if (weight > _retreat.weight + k_same)
        _retreat.way = std::clamp(place + room - ahead, 0.0F, std::max(place + k_farthest, 0.0F));
    _retreat.weight = weight;
    const float way = weight * _retreat.way;
    const int parent = _knownModel->skeleton.Bones()[static_cast<std::size_t>(body.bone)].parent;
    const Platform::Quaternion space = parent < 0 ? Platform::Quaternion() : BonePose(parent).rotation;
    Platform::Vector3& hips = Figure().posture[static_cast<std::size_t>(body.bone)].position;
    hips = hips - space.Inverse() * Platform::Vector3{0, 0, way};
}

void BattlerEntityViewElement::GroundTransform(BattlerElementTransform transform, float weight)
{
    const Pose pose = GetTransformPose(transform);
    const Platform::Vector3 forward = pose.rotation * Platform::Vector3{0, 0, 1};
    const Pose ground{{pose.position.x, 0, pose.position.z}, Platform::LookRotation({forward.x, 0, forward.z})};

    auto known = std::ranges::find(_groundedTransforms, transform, &GroundedTransform::transform);
    if (known == _groundedTransforms.end())
        known = _groundedTransforms.insert(known, {transform, {}, 0});
    const float way = Length(ground.position - known->target.position);
    if (known->weight < weight || way > k_teleportDistance)
        known->target = ground;
    else if (way >= k_groundedDistanceThreshold)
        known->target = {
            Platform::Mix(known->target.position, ground.position, k_groundedTransformDrag),
            Platform::Mix(known->target.rotation, ground.rotation, k_groundedTransformDrag)};
    known->weight = weight;
    SetTransformTarget(transform, known->target, weight, weight);
}

void BattlerEntityViewElement::SolveFullBodyBipedIK()
{
    if (_knownModel)
        _fullBodyBipedIK.Solve(_knownModel->skeleton, Figure().posture);
}

BattlerEntityViewElement::Trunk BattlerEntityViewElement::GetTrunk()
{
    Trunk trunk;
    trunk.fill(_pose.position);
    Find(Root);
    if (!_knownModel)
        return trunk;
    constexpr std::array k_trunk{Joint::Hips, Joint::Chest, Joint::Neck, Joint::LeftBrow};
    for (std::size_t i = 0; i < trunk.size(); ++i)
        if (const int bone = _knownModel->skeleton.Find(k_trunk[i]); bone >= 0)
            trunk[i] = _pose * BonePose(bone).position;
    return trunk;
}

void BattlerEntityViewElement::PushBack(Platform::Vector3 direction, float way, const Trunk& trunk)
{
    constexpr float k_visible = 0.002F;
    _clinch = {way < k_visible ? 0 : way, trunk};
    if (_clinch.way <= 0 || !_knownModel)
        return;
    const Platform::Vector3 back = _pose.rotation.Inverse() * direction;
    const auto lead = [&](Platform::Vector3 place) { return -Dot(place, back); };
    const Platform::Vector3 hips = BonePose(Find(Root).bone).position;
    const float lunge = std::clamp(lead(hips), 0.0F, way);
    _fullBodyBipedIK.Reset();
    _fullBodyBipedIK.effectors[BodySolver::Body] = {hips + back * way, {}, 1, 0};
    for (const BodySolver::Part foot : {BodySolver::LeftFoot, BodySolver::RightFoot})
        if (const int bone = _knownModel->skeleton.Find(BodySolver::JointOf(foot)); bone >= 0)
        {
            const auto [place, rotation] = BonePose(bone);
            const float share = lunge > 0 ? std::clamp(lead(place) / lead(hips), 0.0F, 1.0F) : 0;
            _fullBodyBipedIK.effectors[foot] = {place + back * (way - lunge + lunge * share), rotation, 1, 1};
        }
    SolveFullBodyBipedIK();
}

void BattlerEntityViewElement::SetLookAtTarget(const Pose& target, float weight)
{
    _lookAtIK.target = _pose.Inverse() * target.position;
    _lookAtIK.weight = weight;
}

void BattlerEntityViewElement::SolveLookAtIK()
{
    if (const auto& model = Figure().GetModel())
        _lookAtIK.Solve(model->skeleton, Figure().posture);
}

bool BattlerEntityViewElement::SetState(const void* recipe, int frame, bool mayBeLate)
{
    const bool isNew = recipe != _state.recipe || frame < _state.frame;
    _state.recipe = recipe;
    _state.frame = frame;
    _state.mayBeLate = mayBeLate;
    return isNew;
}

bool BattlerEntityViewElement::Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister)
{
    ++_state.tick;
    _tickFraction = tickInfo.factor;
    return SkeletalEntityViewElement::Tick(tickInfo, tickCallbackRegister);
}

void BattlerEntityViewElement::OnPoseFinished()
{
    PlaceTaggedTransforms();
    _moment.place = GetLocalPose(Object());
    _moment.posture = Figure().posture;
    _moment.recipe = _state.mayBeLate ? _state.recipe : nullptr;
    _moment.frame = _state.mayBeLate ? _state.frame : 0;
    _correction.Record(_state.tick, _tickFraction, _moment);
}

bool BattlerEntityViewElement::CompleteFrame(float realDeltaTime)
{
    const bool isAlive = SkeletalEntityViewElement::CompleteFrame(realDeltaTime);
    if (const Correction::Moment* shown = _correction.Show())
    {
        SetLocalPose(Object(), shown->place);
        _pose = GetPose(Object());
        Figure().posture = shown->posture;
        Figure().Show();
        PlaceTaggedTransforms();
    }
    return isAlive;
}

void BattlerEntityViewElement::CreateSnapshot()
{
    SkeletalEntityViewElement::CreateSnapshot();
    _snapshotGroundedTransforms = _groundedTransforms;
    _snapshotRetreat = _retreat;
    _snapshotClinch = _clinch;
    _snapshotState = _state;
}

void BattlerEntityViewElement::RollbackToSnapshot()
{
    SkeletalEntityViewElement::RollbackToSnapshot();
    _groundedTransforms = _snapshotGroundedTransforms;
    _retreat = _snapshotRetreat;
    _clinch = _snapshotClinch;
    _state = _snapshotState;
    _tickFraction = 1;
}

} // namespace ZUB
