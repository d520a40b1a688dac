#pragma once

#include "platform/figure/Joint.h"
#include "platform/scene/Geometry.h"

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// A bone's transform, relative to its parent.
struct BonePose
{
    Vector3 position;
    Quaternion rotation;
    Vector3 scale = {1, 1, 1};

    friend bool operator==(const BonePose&, const BonePose&) = default;
};

// All bones of a figure at one moment, in the skeleton's order. Plain values, so a copy is a snapshot.
using Posture = std::vector<BonePose>;

struct Bone
{
    std::string name;
    int parent = -1; // index of an earlier bone; -1 for none
    BonePose rest;
};

// The bones of a model. In the figure's space, the feet are at the origin, y points up, and the figure looks along z.
class Skeleton
{
public:
    // Throws std::invalid_argument when a bone comes before its parent.
    explicit Skeleton(std::vector<Bone> bones);

    std::span<const Bone> Bones() const { return _bones; }
    std::size_t Size() const { return _bones.size(); }
    int Find(std::string_view name) const; // -1 when there is none
    int Find(Joint joint) const { return _joints[Index(joint)]; }

    const Posture& Rest() const { return _rest; }

    // The rest pose with the arms stretched out to the sides, as in a T-pose. Clips are relative to it, so that one
    // clip fits all models.
    const Posture& Upright() const { return _upright; }
    const Quaternion& UprightRotation(int bone) const { return _uprightRotations[static_cast<std::size_t>(bone)]; }
    // From the hip to the ankle: the unit in which clips move the hips. 1 without legs.
    float LegLength() const { return _legLength; }

private:
    std::vector<Bone> _bones;
    std::array<int, k_jointCount> _joints;
    Posture _rest;
    Posture _upright;
    std::vector<Quaternion> _uprightRotations;
    float _legLength = 1;
};

// Forward kinematics: computes the matrices from the bones' own spaces to the figure's. Both spans are as long as the
// skeleton.
void ToFigure(const Skeleton& skeleton, std::span<const BonePose> posture, std::span<Matrix> bones);
// The same for a single bone.
Matrix ToFigure(const Skeleton& skeleton, std::span<const BonePose> posture, int bone);

// Interpolates between two postures, bone by bone. The result may overwrite either of them.
void Blend(std::span<const BonePose> from, std::span<const BonePose> to, float share, std::span<BonePose> result);

} // namespace Platform
