#pragma once

#include "platform/figure/Skeleton.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Platform
{

// An animation clip. It fits all skeletons, because it turns joints relative to the upright pose and moves the hips in
// leg lengths. Immutable and shared.
class FigureClip
{
public:
    struct Key
    {
        Quaternion rotation; // from the upright pose, relative to the parent joint, around the figure's axes
        Vector3 offset;      // from its rest position: in leg lengths for the hips, in units for all other joints
        Vector3 scale = {1, 1, 1};
    };

    // The keys are sorted by time, then by joint; there is one for each joint at each time. Throws
    // std::invalid_argument when there are none, or when some are missing at the end.
    FigureClip(std::vector<Joint> joints, std::vector<Key> keys, float keysPerSecond = 60);

    float Duration() const { return static_cast<float>(Moments() - 1) / _rate; } // seconds
    std::size_t Moments() const { return _keys.size() / _joints.size(); }
    float KeysPerSecond() const { return _rate; }
    const std::vector<Joint>& Joints() const { return _joints; }
    const Key& At(std::size_t moment, std::size_t joint) const { return _keys[moment * _joints.size() + joint]; }

    // Writes every bone; those that the clip doesn't move get the upright pose. Times before the start or after the end
    // are clamped.
    void Sample(const Skeleton& skeleton, float seconds, std::span<BonePose> posture) const;

private:
    std::vector<Joint> _joints;
    std::vector<Key> _keys;
    float _rate;
};

// The first animation in a .glb file, which also has to contain its skeleton. Throws std::runtime_error, naming the
// file.
std::shared_ptr<const FigureClip> LoadClip(const std::string& path);

} // namespace Platform
