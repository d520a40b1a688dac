#pragma once

#include "fighters/Beats.h"
#include "fighters/Bender.h"
#include "fighters/Timing.h"

namespace Art
{

// A choreography on the usual body, at any moment: hips and chest lead from beat to beat, limbs follow, and feet stay
// where they stand while the battle carries the fighter along.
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
