#pragma once

#include "fighters/Portrait.h"

#include <nlohmann/json_fwd.hpp>

namespace Art
{

// Adds a close-up camera to a state's recipe, which tells the views what to show: a fighter is shown alone when he
// starts a super, or attacks from afar in one. Otherwise, the battle's own camera shows both.
void AddCameras(
    nlohmann::ordered_json& steps, const Timing& timing, const NamedClip& clip, const Platform::Skeleton& body,
    const Held& held);

} // namespace Art
