#pragma once

#include "fighters/Beats.h"
#include "fighters/PoseSolver.h"
#include "fighters/Timing.h"

namespace Art
{

// Interpolates between a choreography's key poses at any tick: hips and chest lead, limbs follow, and feet stay planted
// while the battle moves the fighter.
class Motion
{
public:
    Motion(Choreography moves, const Timing& timing, const PoseSolver& bender);

    SolvedPose At(float tick) const;
    float End() const { return _moves.End(); }

private:
    const Choreography _moves;
    const Timing& _timing;
    const PoseSolver& _bender;
    std::vector<SolvedPose> _beats;
};

} // namespace Art
