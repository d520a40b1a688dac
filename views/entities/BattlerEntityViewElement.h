#pragma once

#include "platform/figure/BodySolver.h"
#include "views/entities/Correction.h"
#include "views/entities/SkeletalEntityViewElement.h"

#include <array>
#include <cstdint>
#include <span>
#include <utility>

namespace ZUB
{

// The attachment points of a body. Recipes (PoseBuilderData.h) refer to them by these names.
enum class BattlerElementTransform : std::uint8_t
{
    Root = 0,
    Body = 1,
    Head = 2,
    LeftHand = 3,
    RightHand = 4,
    LeftPalm = 5,
    RightPalm = 6,
    LeftFoot = 7,
    RightFoot = 8,
    LeftToes = 9,
    RightToes = 10
};

namespace BattlerElementTags
{
extern const std::array<std::string, 11> all;
// The IK effector that moves this point.
Platform::BodySolver::Part GetEffector(BattlerElementTransform transform);
} // namespace BattlerElementTags

// A fighter's body, both in battle and in the menu.
//
// When the body stands upright, its attachment points face forward (z) with y up, whatever the bones' own axes. The
// feet's points are at the soles. Palms are oriented like the object they hold.
class BattlerEntityViewElement final : public SkeletalEntityViewElement
{
public:
    using SkeletalEntityViewElement::Tick;

    // Overrides the poses of some attachment points, in bone space.
    void CreateTaggedTransforms(std::span<const std::pair<BattlerElementTransform, Platform::Pose>> taggedTransforms);

    std::span<const std::string> GetTransformTags() const override { return BattlerElementTags::all; }
    Platform::SceneObject& GetTransform(std::string_view transformTag) override;
    Platform::SceneObject& GetTransform(BattlerElementTransform transform);
    // The attachment point's pose in world space, for the current posture.
    Platform::Pose GetTransformPose(BattlerElementTransform transform);

    // Call first on each tick. Clears the IK targets, and the planted positions of all feet but `keptGroundTransforms`.
    void ResetFullBodyBipedIK(std::span<const BattlerElementTransform> keptGroundTransforms);
    void SetTransformTarget(
        BattlerElementTransform transform, const Platform::Pose& target, float weight, float rotationWeight);
    // Shortens a lunge at close range: moves the hips back so that the opponent is at least `room` metres ahead of
    // them. The distance is only measured while the weight rises, because the blow may throw the opponent away
    // afterwards.
    void KeepDistance(const Platform::Pose& target, float room, float weight);
    // Puts a foot on the floor. It stays planted while the body moves a little, and is dragged along when it moves
    // more.
    void GroundTransform(BattlerElementTransform transform, float weight);
    void SolveFullBodyBipedIK();

    // KeepApart uses these functions once the posture is complete. All positions are in world space.
    using Trunk = std::array<Platform::Vector3, 4>; // hips, chest, neck and head
    Trunk GetTrunk();
    Platform::Vector3 Place() const { return _pose.position; }
    float TickFraction() const { return _tickFraction; }
    float PushBackDistance() const { return _clinch.way; }
    const Trunk& FormerTrunk() const { return _clinch.trunk; } // the trunk on the last tick, before PushBack
    // Pushes the body back by `way` metres, except for a foot that the lunge left behind.
    void PushBack(Platform::Vector3 direction, float way, const Trunk& trunk);

    void ResetLookAtIK() { _lookAtIK.weight = 0; }
    void SetLookAtTarget(const Platform::Pose& target, float weight);
    void SolveLookAtIK();

    // Sets the recipe and frame that this tick shows. Returns true if the state has just begun.
    bool SetState(const void* recipe, int frame, bool mayBeLate);

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;

protected:
    void OnPoseFinished() override;

private:
    struct TaggedTransform
    {
        int bone = -1;
        Platform::Pose pose; // relative to the bone
        Platform::Ref<Platform::SceneObject> transform;
    };
    struct GroundedTransform
    {
        BattlerElementTransform transform;
        Platform::Pose target;
        float weight;
    };

    TaggedTransform& Find(BattlerElementTransform transform);
    void FindTaggedTransforms();
    Platform::Pose BonePose(int bone);
    void PlaceTaggedTransforms();

    const Platform::FigureModel* _knownModel = nullptr; // the model whose bones _taggedTransforms refers to
    std::array<TaggedTransform, 11> _taggedTransforms;
    std::vector<std::pair<BattlerElementTransform, Platform::Pose>> _authoredTransforms;
    Platform::BodySolver _fullBodyBipedIK;
    Platform::LookSolver _lookAtIK;
    Platform::Pose _pose; // in world space, on this tick

    std::vector<GroundedTransform> _groundedTransforms;
    std::vector<GroundedTransform> _snapshotGroundedTransforms;

    struct Retreat
    {
        float weight = 0;
        float way = 0;
    };
    Retreat _retreat; // how far KeepDistance has moved the hips back
    Retreat _snapshotRetreat;

    struct Clinch
    {
        float way = 0; // metres pushed back by the opponent's body
        Trunk trunk;
    };
    Clinch _clinch;
    Clinch _snapshotClinch;

    struct State
    {
        int tick = 0;
        const void* recipe = nullptr;
        int frame = 0;
        bool mayBeLate = false;
    };
    State _state;
    State _snapshotState;
    Correction _correction;
    Correction::Moment _moment; // what _correction records for this tick
    float _tickFraction = 1;
};

} // namespace ZUB
