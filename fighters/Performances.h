#pragma once

#include "fighters/Beats.h"

#include <string>
#include <utility>

namespace Art
{

// Animations for the menu and the end of a battle, by the name of their recipes (see Recipes.h).
std::vector<std::pair<std::string, Choreography>> AllPerformances();

} // namespace Art
