#pragma once

#include "fighters/Portrait.h"

namespace Art
{

// Adds the cameras that see a victory to the steps of its recipe. None for what is no victory.
void AddVictoryCameras(
    nlohmann::ordered_json& steps, const NamedClip& clip, const Platform::Skeleton& body, const Held& held);

} // namespace Art
