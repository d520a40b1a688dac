#include "platform/figure/Joint.h"

#include <algorithm>
#include <string>

namespace Platform
{

const std::array<std::string_view, k_jointCount> k_jointNames{
    "Hips",
    "Spine",
    "Chest",
    "Neck",
    "Head",
    "LeftShoulder",
    "LeftArm",
    "LeftForearm",
    "LeftHand",
    "LeftThumb",
    "LeftFingers",
    "LeftFingertips",
    "RightShoulder",
    "RightArm",
    "RightForearm",
    "RightHand",
    "RightThumb",
    "RightFingers",
    "RightFingertips",
    "LeftThigh",
    "LeftShin",
    "LeftFoot",
    "LeftToes",
    "RightThigh",
    "RightShin",
    "RightFoot",
    "RightToes",
    "LeftBrow",
    "RightBrow",
    "LeftEye",
    "RightEye",
    "LeftLid",
    "RightLid",
    "Mouth",
    "LeftMouth",
    "RightMouth",
    "Tail0",
    "Tail1",
    "Tail2",
    "Tail3",
    "LeftApron",
    "LeftApronHem",
    "LeftCoattail",
    "LeftCoattailHem",
    "LeftCuff",
    "RightApron",
    "RightApronHem",
    "RightCoattail",
    "RightCoattailHem",
    "RightCuff"};

static_assert(Index(Joint::RightCuff) + 1 == k_jointCount);

Joint Mirrored(Joint joint)
{
    std::string name(k_jointNames[Index(joint)]);
    if (name.starts_with("Left"))
        name.replace(0, 4, "Right");
    else if (name.starts_with("Right"))
        name.replace(0, 5, "Left");
    return static_cast<Joint>(std::ranges::find(k_jointNames, name) - k_jointNames.begin());
}

} // namespace Platform
