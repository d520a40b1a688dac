#pragma once

#include "fighters/PoseSolver.h"

namespace Art
{

// Clips are made on the reference body, but slim fighters have their arms nearer to the head, and stout ones a thicker
// chest. Rotates the arms at the shoulders until they intersect none of these bodies. Hands keep their orientation.
void GiveArmsRoom(SolvedPose& bent, const PoseSolver& bender);

} // namespace Art
