#pragma once

#include "fighters/Timing.h"
#include "platform/figure/FigureClip.h"

#include <nlohmann/json_fwd.hpp>

#include <string_view>

namespace Art
{

// A card that hits from afar. In a super's cinematic, the simulation has no projectile, so the state's recipe (see
// Recipes.h) shows one.
struct Shot
{
    std::string_view card;
    std::string_view flying; // the projectile in content/entities/shots
    bool isGathered = false; // the shot first glows between the hands
    bool isFromAbove = false;
    float spread = 0; // degrees between arrows that are shot together
};

const Shot* ShotOf(std::string_view state); // null for melee moves

void AddShots(nlohmann::ordered_json& steps, const Timing& timing);
// Shows the arrow on the string while the bow is drawn.
void AddNockedArrow(
    nlohmann::ordered_json& steps, const Timing& timing, const Platform::FigureClip& clip,
    const Platform::Skeleton& body);

} // namespace Art
