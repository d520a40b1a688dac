#pragma once

#include "fighters/Beats.h"
#include "fighters/Clips.h"

namespace Art
{

// What blows do to a fighter who stands, with a guard or without. Their weight isn't the state's, but the hit's.
Choreography TakeBlow(std::string_view state, bool isHeavy);
bool TakesBlow(const Timing& timing);
bool IsFromBehind(std::string_view state);
constexpr float k_usualPushback = 0.62F; // metres

Choreography Fall(const Timing& timing);
Choreography GetUp(const Timing& timing);

} // namespace Art
