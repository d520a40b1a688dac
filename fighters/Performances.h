#pragma once

#include "fighters/Beats.h"

#include <string>
#include <utility>

namespace Art
{

// What fighters do outside fights: in the menu, and when the battle is over. Each has the name of its recipe.
std::vector<std::pair<std::string, Choreography>> AllPerformances();

} // namespace Art
