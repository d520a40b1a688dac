#pragma once

#include "fighters/Beats.h"
#include "fighters/Bender.h"

namespace Art
{

// Clips know no weapons, but whoever carries a blade in his right hand or a bow in his left one comes into them, too.

// Turns the hands of all poses where they would hold them through himself, or into an opponent who is to be spared:
// ahead of him (1), behind him (-1), or nobody (0).
void HoldAside(Choreography& moves, float spared, const Bender& bender);
// On the way from one pose to the next: a blade that points the same way in both does so in between, however the arm
// swings.
void SteadyBlade(Bent& bent, const Bent& from, const Bent& to, float share);
// And what little is left there: none goes through himself,
void KeepOut(Bent& bent, const Bender& bender);
// and a blade can lie on the floor, but doesn't reach far below.
void LiftBlade(Bent& bent, const Bender& bender);

} // namespace Art
