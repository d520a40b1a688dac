#pragma once

#include "fighters/Clips.h"

#include <nlohmann/json_fwd.hpp>

namespace Art
{

enum class Attack : std::uint8_t
{
    Limb,
    Blade,
    Bow,
    Energy
};

// Adds a move's sounds, dust and craters to its recipe (PoseBuilderData.h). Hit effects have their own recipes.
void AddMoveEffects(
    nlohmann::ordered_json& steps, const Timing& timing, Attack attack, const Platform::FigureClip& clip,
    const Platform::Skeleton& body);

} // namespace Art
