#pragma once

#include "fighters/Beats.h"
#include "fighters/Clips.h"

namespace Art
{

// What a fighter does in a state that hits, shoots or prepares for it. Throws std::runtime_error for a state that
// nobody has given a move.
Choreography Strike(const Timing& timing);

} // namespace Art
