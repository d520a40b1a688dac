#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>

namespace Platform
{

// The bones that all figures share, whatever their bodies: clips move these, and solvers bend them. A model may lack
// some, and have others of its own, which then keep their rest pose. Left and right are the figure's own.
enum class Joint : std::uint8_t
{
    Hips, // all others hang from them; a clip also moves them
    Spine,
    Chest,
    Neck,
    Head,
    LeftShoulder,
    LeftArm,
    LeftForearm,
    LeftHand,
    LeftThumb,
    LeftFingers,
    LeftFingertips,
    RightShoulder,
    RightArm,
    RightForearm,
    RightHand,
    RightThumb,
    RightFingers,
    RightFingertips,
    LeftThigh,
    LeftShin,
    LeftFoot,
    LeftToes,
    RightThigh,
    RightShin,
    RightFoot,
    RightToes,
    // The face. Lids close and mouths open by their scale.
    LeftBrow,
    RightBrow,
    LeftEye,
    RightEye,
    Mouth,
    // What hangs from the head or the back: ribbons, a ponytail.
    Tail0,
    Tail1,
    Tail2,
    Tail3,
};

constexpr std::size_t k_jointCount = 36;
extern const std::array<std::string_view, k_jointCount> k_jointNames; // as models name their bones

constexpr std::size_t Index(Joint joint) { return static_cast<std::size_t>(joint); }
// The same one on the other side.
Joint Mirrored(Joint joint);

} // namespace Platform
