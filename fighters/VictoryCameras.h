#pragma once

#include "fighters/Portrait.h"

namespace Art
{

// Adds camera shots to a victory clip's recipe (see Recipes.h). Does nothing for other clips.
void AddVictoryCameras(
    nlohmann::ordered_json& steps, const NamedClip& clip, const Platform::Skeleton& body, const Held& held);

} // namespace Art
