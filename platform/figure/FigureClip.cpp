#include "platform/figure/FigureClip.h"

#include "platform/base/File.h"
#include "platform/figure/Gltf.h"
#include "platform/scene/Turning.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Platform
{

FigureClip::FigureClip(std::vector<Joint> joints, std::vector<Key> keys, float keysPerSecond)
    : _joints(std::move(joints)), _keys(std::move(keys)), _rate(keysPerSecond)
{
    if (_joints.empty() || _keys.empty() || _keys.size() % _joints.size() != 0 || !(_rate > 0))
        throw std::invalid_argument("A clip's keys don't fill up its moments.");
}

void FigureClip::Sample(const Skeleton& skeleton, float seconds, std::span<BonePose> posture) const
{
    std::ranges::copy(skeleton.Upright(), posture.begin());
    const float moment = std::clamp(seconds * _rate, 0.0F, static_cast<float>(Moments() - 1));
    const auto first = static_cast<std::size_t>(moment);
    const float share = moment - static_cast<float>(first);
    // A time that matches a key exactly, as every full tick does, needs no interpolation.
    const bool isBetween = share > 1e-3F && first + 1 < Moments();
    for (std::size_t i = 0; i < _joints.size(); i++)
    {
        const int bone = skeleton.Find(_joints[i]);
        if (bone < 0)
            continue;
        Key key = At(first, i);
        if (isBetween)
        {
            const Key& next = At(first + 1, i);
            key = {
                Mix(key.rotation, next.rotation, share), Mix(key.offset, next.offset, share),
                Mix(key.scale, next.scale, share)};
        }
        BonePose& pose = posture[static_cast<std::size_t>(bone)];
        const int parent = skeleton.Bones()[static_cast<std::size_t>(bone)].parent;
        const Quaternion outside = parent < 0 ? Quaternion() : skeleton.UprightRotation(parent).Inverse();
        pose.rotation = outside * key.rotation * skeleton.UprightRotation(bone);
        pose.scale = pose.scale * key.scale;
        if (key.offset != Vector3())
            pose.position =
                pose.position + outside * key.offset * (_joints[i] == Joint::Hips ? skeleton.LegLength() : 1);
    }
}

std::shared_ptr<const FigureClip> LoadClip(const std::string& path)
{
    GltfModel model = ReadGlb(ReadFile(path), path);
    if (!model.clip)
        throw std::runtime_error(path + ": it has no animation of a figure");
    return model.clip;
}

} // namespace Platform
