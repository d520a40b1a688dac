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

// The places of a body that recipes speak of.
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
// What the body solver moves, to move that place.
Platform::BodySolver::Part GetEffector(BattlerElementTransform transform);
} // namespace BattlerElementTags

// A fighter's body: in battle, and in the menu.
//
// Its places look forward (z) with their head up (y) when the body stands upright, whatever its bones do; those of the
// feet lie at their soles. Palms are turned as what they hold.
class BattlerEntityViewElement final : public SkeletalEntityViewElement
{
public:
    using SkeletalEntityViewElement::Tick;

    // Places that the body's model defines otherwise, in the space of their bone.
    void CreateTaggedTransforms(std::span<const std::pair<BattlerElementTransform, Platform::Pose>> taggedTransforms);

    std::span<const std::string> GetTransformTags() const override { return BattlerElementTags::all; }
    Platform::SceneObject& GetTransform(std::string_view transformTag) override;
    Platform::SceneObject& GetTransform(BattlerElementTransform transform);
    // In the world, by the posture as it is now.
    Platform::Pose GetTransformPose(BattlerElementTransform transform);

    // For each tick, before anything else: lets go of all, and forgets where feet were planted, except for those kept.
    void ResetFullBodyBipedIK(std::span<const BattlerElementTransform> keptGroundTransforms);
    void SetTransformTarget(
        BattlerElementTransform transform, const Platform::Pose& target, float weight, float rotationWeight);
    // Takes the whole body back from an opponent who is nearer than its lunge is long. While the weight falls, it no
    // longer matters where he is: he may be flying away.
    void KeepOff(const Platform::Pose& target, float room, float weight);
    // Puts a foot on the floor. It stays planted while the body moves a little, and is dragged along when it moves
    // more.
    void GroundTransform(BattlerElementTransform transform, float weight);
    void SolveFullBodyBipedIK();

    // For KeepApart, once the posture is complete. All in the world.
    using Trunk = std::array<Platform::Vector3, 4>; // its middle, from the hips to the head
    Trunk GetTrunk();
    Platform::Vector3 Place() const { return _pose.position; }
    float ShownShare() const { return _shownShare; }
    float GivenWay() const { return _clinch.way; }
    const Trunk& FormerTrunk() const { return _clinch.trunk; } // in the last tick, before it gave way
    // The whole body lunges less; only a foot that stayed behind remains there.
    void GiveWay(Platform::Vector3 direction, float way, const Trunk& trunk);

    void ResetLookAtIK() { _lookAtIK.weight = 0; }
    void SetLookAtTarget(const Platform::Pose& target, float weight);
    void SolveLookAtIK();

    // What he does in this tick. True if that begins now.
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
        Platform::Pose pose; // in the bone's space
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

    const Platform::FigureModel* _knownModel = nullptr; // that the places belong to
    std::array<TaggedTransform, 11> _taggedTransforms;
    std::vector<std::pair<BattlerElementTransform, Platform::Pose>> _authoredTransforms;
    Platform::BodySolver _fullBodyBipedIK;
    Platform::LookSolver _lookAtIK;
    Platform::Pose _pose; // in the world, in this tick

    std::vector<GroundedTransform> _groundedTransforms;
    std::vector<GroundedTransform> _snapshotGroundedTransforms;

    struct Retreat
    {
        float weight = 0;
        float way = 0;
    };
    Retreat _retreat; // before an opponent who is too near
    Retreat _snapshotRetreat;

    struct Clinch
    {
        float way = 0; // given to the other's body, in metres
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
    Correction::Moment _moment; // of this tick
    float _shownShare = 1;
};

} // namespace ZUB
