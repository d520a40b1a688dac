#pragma once

#include "fighters/Beats.h"
#include "fighters/Timing.h"

namespace Art
{

// What the fighter does in a state. Throws std::runtime_error for a state that nobody has given a move.
Choreography Choreograph(const Timing& timing);

} // namespace Art
