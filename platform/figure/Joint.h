#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>

namespace Platform
{

// The bones that all figures share, whatever their bodies: clips move these, and solvers bend them. A model may lack
// some of them. Its additional bones keep their rest pose. Left and right are the figure's own.
enum class Joint : std::uint8_t
{
    Hips, // the root joint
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
    // The face. Eyes close by scaling. The other features slide over the face, because they turn about the middle of
    // the head.
    LeftBrow,
    RightBrow,
    LeftEye,
    RightEye,
    LeftLid, // middle of the line that shows when the eye is closed
    RightLid,
    Mouth, // the lower lip
    LeftMouth,
    RightMouth, // LeftMouth and RightMouth are the corners
    // What hangs from the back of the head: ribbons, a ponytail.
    Tail0,
    Tail1,
    Tail2,
    Tail3,
    // Cloth that hangs from the belt, in front of and behind each leg, and around the shin.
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
extern const std::array<std::string_view, k_jointCount> k_jointNames; // the names of these bones in models

constexpr std::size_t Index(Joint joint) { return static_cast<std::size_t>(joint); }
// The corresponding joint on the other side of the body.
Joint Mirrored(Joint joint);

} // namespace Platform
