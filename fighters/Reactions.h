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
// The reaction of a standing fighter to a hit, blocked or not.
Choreography TakeBlow(std::string_view state, Weight weight);
// Whether a state needs a separate clip for ranged hits, made by TakeRangedHit. In those, the near fighter has his back
// to the player's camera, so some reactions turn him towards it. Falls start mirrored, because he is then shown alone,
// from his right.
bool NeedsRangedClip(const Timing& timing);
Choreography TakeRangedHit(const Timing& timing);
Choreography Daze(const Timing& timing);
bool IsFromBehind(std::string_view state);
float UsualPushback(std::string_view state); // in metres

Choreography Fall(const Timing& timing);
Choreography GetUp(const Timing& timing);

} // namespace Art
