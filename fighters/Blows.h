#pragma once

#include "fighters/Beats.h"
#include "fighters/Timing.h"

namespace Art
{

// The animation of a move set's attack, melee or ranged. Throws std::runtime_error for a state without an animation.
Choreography Strike(const Timing& timing);

// How many metres the fighter lunges, because the hitbox reaches farther than his limbs.
float LungeOf(const Pose& hit, const Timing& timing);

} // namespace Art
