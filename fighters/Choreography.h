#pragma once

#include "fighters/Beats.h"
#include "fighters/Timing.h"

namespace Art
{

// The animation of a state, as key poses. Throws std::runtime_error for a state that has none.
Choreography Choreograph(const Timing& timing);

} // namespace Art
