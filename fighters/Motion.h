#pragma once

#include "fighters/Beats.h"
#include "fighters/Bender.h"
#include "fighters/Timing.h"

namespace Art
{

// Interpolates a choreography at any tick: hips and chest lead from beat to beat, limbs follow, and feet stay planted
// while the battle moves the fighter.
class Motion
{
public:
    Motion(Choreography moves, const Timing& timing, const Bender& bender);

    Bent At(float tick) const;
    float End() const { return _moves.End(); }

private:
    const Choreography _moves;
    const Timing& _timing;
    const Bender& _bender;
    std::vector<Bent> _beats;
};

} // namespace Art
