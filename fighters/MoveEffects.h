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

// Adds a move's own sounds, the dust that it raises, and its craters. Hit effects have recipes of their own.
void AddMoveEffects(
    nlohmann::ordered_json& steps, const Timing& timing, Attack attack, const Platform::FigureClip& clip,
    const Platform::Skeleton& body);

} // namespace Art
