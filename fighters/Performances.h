#pragma once

#include "fighters/Beats.h"

#include <string>
#include <utility>

namespace Art
{

// What fighters do when nobody fights: in the menu, and when the battle is over. By the names of their recipes.
std::vector<std::pair<std::string, Choreography>> AllPerformances();

} // namespace Art
