#pragma once

#include "fighters/Beats.h"
#include "fighters/Timing.h"

#include <optional>

namespace Art
{

// What a fighter does in a card's state; nothing for states of other moves.
std::optional<Choreography> PlayCard(const Timing& timing);
bool IsOfCard(std::string_view state);

// Whoever has gone beyond where the battle has him hops back between these ticks.
struct WayBack
{
    int from = 0;
    int by = 0;
};
WayBack WayBackOf(const Timing& timing);

} // namespace Art
