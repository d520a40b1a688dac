#pragma once

#include "fighters/Beats.h"
#include "fighters/Timing.h"

namespace Art
{

// How hard a hit is. Light ones jerk the part that they hit, solid ones drive the whole body back, heavy ones throw it
// off balance.
enum class Weight
{
    Light,
    Solid,
    Heavy
};
// How a standing fighter reacts to a hit, whether he blocks it or not.
Choreography TakeBlow(std::string_view state, Weight weight);
// Whether a state needs a separate clip for ranged hits, made by TakeRangedHit. When a hit comes from afar, the fighter
// near the player's camera has his back to it, so some reactions turn him towards the camera. Falls start mirrored,
// because the camera then shows the victim alone, from his right.
bool NeedsRangedClip(const Timing& timing);
Choreography TakeRangedHit(const Timing& timing);
Choreography Daze(const Timing& timing);
bool IsFromBehind(std::string_view state);
float UsualPushback(std::string_view state); // in metres

Choreography Fall(const Timing& timing);
Choreography GetUp(const Timing& timing);

} // namespace Art
