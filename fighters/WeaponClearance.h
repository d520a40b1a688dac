#pragma once

#include "fighters/Beats.h"
#include "fighters/PoseSolver.h"

namespace Art
{

// Every clip is played with and without weapons. These functions keep a blade in the right hand, and a bow in the left
// one, from intersecting their owner.

// Turns the hands of all poses in which a weapon would intersect its owner, or point at an opponent whom it shouldn't
// hit: `spared` is 1 if he is ahead, -1 if he is behind, and 0 if it may point at him.
void HoldAside(Choreography& moves, float spared, const PoseSolver& bender);
// Between two poses in which a blade points roughly the same way, interpolates its direction independently of the arm.
void SteadyBlade(SolvedPose& bent, const SolvedPose& from, const SolvedPose& to, float share);
// Turns weapons out of the body where they still intersect it between poses.
void KeepOut(SolvedPose& bent, const PoseSolver& bender);
// Raises a blade that would reach far below the floor.
void LiftBlade(SolvedPose& bent, const PoseSolver& bender);

} // namespace Art
