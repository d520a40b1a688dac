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
    // The face. Eyes close by their scale; all else slides over it, turning about the middle of the head.
    LeftBrow,
    RightBrow,
    LeftEye,
    RightEye,
    LeftLid, // the middle of a closed eye's line
    RightLid,
    Mouth, // the lower lip
    LeftMouth,
    RightMouth, // its corners
    // What hangs from the back of the head: ribbons, a ponytail.
    Tail0,
    Tail1,
    Tail2,
    Tail3,
    // Cloth that hangs from the belt, before and behind each leg, and around the shin.
    LeftApron,
    LeftApronHem,
    LeftCoattail,
    LeftCoattailHem,
    LeftCuff,
    RightApron,
    RightApronHem,
    RightCoattail,
    RightCoattailHem,
    RightCuff,
};

constexpr std::size_t k_jointCount = 50;
extern const std::array<std::string_view, k_jointCount> k_jointNames; // as models name their bones

constexpr std::size_t Index(Joint joint) { return static_cast<std::size_t>(joint); }
// The same one on the other side.
Joint Mirrored(Joint joint);

} // namespace Platform
