#pragma once

#include "fighters/Portrait.h"

#include <nlohmann/json_fwd.hpp>

namespace Art
{

// Adds the cameras that a state is seen with to the steps of its recipe: who begins a super, or strikes from afar in
// one, is seen alone. Both together are seen as the battle shows them by itself.
void AddCameras(
    nlohmann::ordered_json& steps, const Timing& timing, const NamedClip& clip, const Platform::Skeleton& body,
    const Held& held);

} // namespace Art
