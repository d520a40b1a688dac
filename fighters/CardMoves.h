#pragma once

#include "fighters/Beats.h"
#include "fighters/Timing.h"

#include <optional>

namespace Art
{

// The animation of a card's state; nullopt for states that belong to no card.
std::optional<Choreography> PlayCard(const Timing& timing);
bool IsOfCard(std::string_view state);

// After a lunge, the fighter hops back between these ticks to his position in the simulation.
struct WayBack
{
    int from = 0;
    int by = 0;
};
WayBack WayBackOf(const Timing& timing);

} // namespace Art
