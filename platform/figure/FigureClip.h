#pragma once

#include "platform/figure/Skeleton.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Platform
{

// A movement, for any figure: it fits all skeletons, because it turns joints from the upright pose and moves the hips
// in leg lengths. Never changes once it is made, and is shared.
class FigureClip
{
public:
    struct Key
    {
        Quaternion rotation; // in the figure's space, from upright, seen from the parent joint
        Vector3 offset;      // from its usual place: in leg lengths for the hips, in units for others
        Vector3 scale = {1, 1, 1};
    };

    // The keys of all joints at the first moment, then of all at the next. Throws std::invalid_argument when they don't
    // fill up moments, or when there are none.
    FigureClip(std::vector<Joint> joints, std::vector<Key> keys, float keysPerSecond = 60);

    float Duration() const { return static_cast<float>(Moments() - 1) / _rate; } // seconds
    std::size_t Moments() const { return _keys.size() / _joints.size(); }
    float KeysPerSecond() const { return _rate; }
    const std::vector<Joint>& Joints() const { return _joints; }
    const Key& At(std::size_t moment, std::size_t joint) const { return _keys[moment * _joints.size() + joint]; }

    // Writes every bone; those that the clip doesn't move stand upright. Before the start and after the end, the first
    // and the last moment hold.
    void Sample(const Skeleton& skeleton, float seconds, std::span<BonePose> posture) const;

private:
    std::vector<Joint> _joints;
    std::vector<Key> _keys;
    float _rate;
};

// From a .glb file: its first animation, played by its own skeleton. Throws std::runtime_error, naming the file.
std::shared_ptr<const FigureClip> LoadClip(const std::string& path);

} // namespace Platform
