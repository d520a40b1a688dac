#include "platform/figure/Skeleton.h"

#include "platform/scene/Turning.h"

#include <algorithm>
#include <stdexcept>

namespace Platform
{
namespace
{

// Turns a bone, with all its descendants, so that its child is in the given direction.
struct Straightener
{
    const Skeleton& skeleton;
    std::vector<Quaternion>& rotations; // in the figure's space
    std::vector<Matrix>& places;

    void Point(Joint joint, Joint child, Vector3 direction)
    {
        const int bone = skeleton.Find(joint);
        const int end = skeleton.Find(child);
        if (bone < 0 || end < 0)
            return;
        const Vector3 root = places[static_cast<std::size_t>(bone)].origin;
        const Quaternion turn = TurnBetween(places[static_cast<std::size_t>(end)].origin - root, direction);
        const auto bones = skeleton.Bones();
        std::vector<bool> isBelow(bones.size());
        for (std::size_t i = static_cast<std::size_t>(bone); i < bones.size(); i++)
        {
            isBelow[i] = static_cast<int>(i) == bone ||
                         (bones[i].parent >= 0 && isBelow[static_cast<std::size_t>(bones[i].parent)]);
            if (!isBelow[i])
                continue;
            rotations[i] = turn * rotations[i];
            places[i].origin = root + turn * (places[i].origin - root);
        }
    }
};

} // namespace

Skeleton::Skeleton(std::vector<Bone> bones) : _bones(std::move(bones))
{
    for (std::size_t i = 0; i < _bones.size(); i++)
    {
        if (_bones[i].parent < -1 || _bones[i].parent >= static_cast<int>(i))
            throw std::invalid_argument("A skeleton's bone stands before its parent.");
        _rest.push_back(_bones[i].rest);
    }
    for (std::size_t i = 0; i < k_jointCount; i++)
        _joints[i] = Find(k_jointNames[i]);

    std::vector<Matrix> places(Size());
    ToFigure(*this, _rest, places);
    for (std::size_t i = 0; i < Size(); i++)
    {
        const int parent = _bones[i].parent;
        _uprightRotations.push_back(
            parent < 0 ? _rest[i].rotation : _uprightRotations[static_cast<std::size_t>(parent)] * _rest[i].rotation);
    }
    Straightener straightener{*this, _uprightRotations, places};
    straightener.Point(Joint::LeftArm, Joint::LeftForearm, {-1, 0, 0});
    straightener.Point(Joint::LeftForearm, Joint::LeftHand, {-1, 0, 0});
    straightener.Point(Joint::RightArm, Joint::RightForearm, {1, 0, 0});
    straightener.Point(Joint::RightForearm, Joint::RightHand, {1, 0, 0});
    _upright = _rest;
    for (std::size_t i = 0; i < Size(); i++)
    {
        const int parent = _bones[i].parent;
        _upright[i].rotation =
            parent < 0 ? _uprightRotations[i]
                       : _uprightRotations[static_cast<std::size_t>(parent)].Inverse() * _uprightRotations[i];
    }

    const int thigh = Find(Joint::LeftThigh);
    const int shin = Find(Joint::LeftShin);
    const int foot = Find(Joint::LeftFoot);
    if (thigh < 0 || shin < 0 || foot < 0)
        return;
    const auto place = [&](int bone) { return places[static_cast<std::size_t>(bone)].origin; };
    const float length = Length(place(shin) - place(thigh)) + Length(place(foot) - place(shin));
    if (length > 1e-4F)
        _legLength = length;
}

int Skeleton::Find(std::string_view name) const
{
    const auto found = std::ranges::find(_bones, name, &Bone::name);
    return found == _bones.end() ? -1 : static_cast<int>(found - _bones.begin());
}

void ToFigure(const Skeleton& skeleton, std::span<const BonePose> posture, std::span<Matrix> bones)
{
    const auto all = skeleton.Bones();
    for (std::size_t i = 0; i < all.size(); i++)
    {
        const BonePose& pose = posture[i];
        const Matrix own = Matrix::Of(pose.position, pose.rotation, pose.scale);
        bones[i] = all[i].parent < 0 ? own : bones[static_cast<std::size_t>(all[i].parent)] * own;
    }
}

Matrix ToFigure(const Skeleton& skeleton, std::span<const BonePose> posture, int bone)
{
    Matrix place;
    for (; bone >= 0; bone = skeleton.Bones()[static_cast<std::size_t>(bone)].parent)
    {
        const BonePose& pose = posture[static_cast<std::size_t>(bone)];
        place = Matrix::Of(pose.position, pose.rotation, pose.scale) * place;
    }
    return place;
}

void Blend(std::span<const BonePose> from, std::span<const BonePose> to, float share, std::span<BonePose> result)
{
    for (std::size_t i = 0; i < result.size(); i++)
    {
        result[i] = {
            Mix(from[i].position, to[i].position, share), Mix(from[i].rotation, to[i].rotation, share),
            Mix(from[i].scale, to[i].scale, share)};
    }
}

} // namespace Platform
