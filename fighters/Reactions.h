#pragma once

#include "fighters/Beats.h"
#include "fighters/Timing.h"

namespace Art
{

// Of a hit, not of the state that it leads to. Light ones snap what they hit, solid ones drive the whole body back,
// heavy ones take it off its balance.
enum class Weight
{
    Light,
    Solid,
    Heavy
};
// What blows do to a fighter who stands, with a guard or without.
Choreography TakeBlow(std::string_view state, Weight weight);
// Struck from afar, who is near has his back to the player's eyes. Some blows wring him round, so that they are seen;
// and falls begin the other way round, as he is then shown alone, from his right.
bool HidesFromAfar(const Timing& timing);
Choreography TakeShot(const Timing& timing);
Choreography Daze(const Timing& timing);
bool IsFromBehind(std::string_view state);
float UsualPushback(std::string_view state); // in metres

Choreography Fall(const Timing& timing);
Choreography GetUp(const Timing& timing);

} // namespace Art
