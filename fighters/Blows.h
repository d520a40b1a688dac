#pragma once

#include "fighters/Beats.h"
#include "fighters/Clips.h"

namespace Art
{

// What a fighter does in a state of his move set that hits or shoots. Throws std::runtime_error for a state that nobody
// has given a move.
Choreography Strike(const Timing& timing);

// Through these poses, divided by spaces. Is there more time than they need, the last one is held, and power gathers.
void WindUp(Choreography& moves, std::string_view poses, float end);
bool IsArmed(const Pose& pose);
// A blade comes back with its tip up.
Pose Back(std::string_view name, const Pose& hit);
// How far ahead of the fighter a blow lands by itself.
float ReachOf(const Pose& hit);

} // namespace Art
