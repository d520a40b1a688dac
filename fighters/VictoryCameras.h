#pragma once

#include "fighters/Portrait.h"

namespace Art
{

// Adds a victory's cameras to the steps of its recipe. Does nothing for other clips.
void AddVictoryCameras(
    nlohmann::ordered_json& steps, const NamedClip& clip, const Platform::Skeleton& body, const Held& held);

} // namespace Art
