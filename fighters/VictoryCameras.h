#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string_view>

namespace Art
{

// Adds the cameras that see a victory to the steps of its recipe. None for what is no victory.
void AddVictoryCameras(nlohmann::ordered_json& steps, std::string_view performance);

} // namespace Art
