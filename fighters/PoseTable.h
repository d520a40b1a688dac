#pragma once

#include "fighters/Pose.h"

#include <span>
#include <string_view>

namespace Art
{

namespace Faces
{
inline constexpr Pose::Face calm{.mouth = 0.01F, .smile = 0.9F, .eyes = 0.8F, .anger = 1};
inline constexpr Pose::Face grit{.mouth = 0.5F, .smile = 1.15F, .joy = -0.5F, .eyes = 0.75F, .anger = 1.5F};
inline constexpr Pose::Face shout{.mouth = 1.35F, .smile = 1.05F, .eyes = 1.0F, .anger = 1.7F};
inline constexpr Pose::Face hurt{.mouth = 0.9F, .smile = 1.2F, .joy = -1, .eyes = 0.001F, .anger = 1.9F};
inline constexpr Pose::Face shock{.mouth = 1.5F, .smile = 0.8F, .joy = -0.6F, .eyes = 1.15F, .anger = -1.2F};
inline constexpr Pose::Face dazed{.mouth = 0.7F, .smile = 0.55F, .joy = -0.6F, .eyes = 0.45F, .anger = -1};
inline constexpr Pose::Face out{.mouth = 0.6F, .smile = 0.7F, .joy = -0.7F, .eyes = 0.001F, .anger = -0.8F};
inline constexpr Pose::Face happy{.mouth = 0.35F, .smile = 1.2F, .joy = 1, .eyes = 0.95F, .anger = 0};
inline constexpr Pose::Face laugh{.mouth = 1.5F, .smile = 1.3F, .joy = 1, .eyes = 0.001F, .anger = 0};
} // namespace Faces

// A key pose, defined by its differences from a base pose.
struct PoseEntry
{
    std::string_view name;
    std::string_view base;
    void (*change)(Pose&);
};

// The tables are read in this order: a pose's base must be in an earlier table, or earlier in the same one.
std::span<const PoseEntry> StancePoses();
std::span<const PoseEntry> BodyPoses();
std::span<const PoseEntry> WeaponPoses();
std::span<const PoseEntry> CardPoses();
std::span<const PoseEntry> StruckPoses();
std::span<const PoseEntry> FallPoses();
std::span<const PoseEntry> FreePoses();

} // namespace Art
