#pragma once

#include "fighters/Beats.h"

namespace Art
{

// Clips know no weapons, but whoever carries a blade in his right hand or a bow in his left one comes into them, too.
// Turns both hands where they would hold them through himself, or into the opponent.
void HoldAside(Choreography& moves, float opponent, const Bender& bender); // ahead: 1, behind: -1, struck: 0
// The same on the way from one pose to the next, where only little is in the way.
void KeepOut(Bent& bent, const Bender& bender);

} // namespace Art
