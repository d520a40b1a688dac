#pragma once

#include "fighters/Pose.h"

#include <string_view>
#include <utility>
#include <vector>

namespace Art
{

// The key poses of all moves, by name. Most stand with the left side forwards and strike with the right; "~Name" is the
// pose "Name", mirrored. Throws std::out_of_range for an unknown name.
Pose FindPose(std::string_view name);
// Splits a list of poses at its spaces.
std::vector<std::string_view> Words(std::string_view poses);
const std::vector<std::pair<std::string_view, Pose>>& AllPoses();

} // namespace Art
