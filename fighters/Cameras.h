#pragma once

#include "fighters/Clips.h"

#include <nlohmann/json_fwd.hpp>

namespace Art
{

// Adds the cameras that a state is seen with to the steps of its recipe: supers have some of their own.
void AddCameras(
    nlohmann::ordered_json& steps, const Timing& timing, const NamedClip& clip, const Platform::Skeleton& body);

} // namespace Art
