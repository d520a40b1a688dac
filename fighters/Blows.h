#pragma once

#include "fighters/Beats.h"
#include "fighters/Timing.h"

namespace Art
{

// What a fighter does in a state of his move set that hits or shoots. Throws std::runtime_error for a state that nobody
// has given a move.
Choreography Strike(const Timing& timing);

// How much farther the blow hits than limbs are long: the fighter lunges into it.
float LungeOf(const Pose& hit, const Timing& timing);

} // namespace Art
