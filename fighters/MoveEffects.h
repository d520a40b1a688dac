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

// What is heard of a move itself, and what feet and backs stir up. What it hits has recipes of its own.
void AddMoveEffects(
    nlohmann::ordered_json& steps, const Timing& timing, Attack attack, const Platform::FigureClip& clip,
    const Platform::Skeleton& body);

} // namespace Art
