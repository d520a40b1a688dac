#pragma once

#include "tools/moves/Faults.h"

#include <vector>

class Rehearsal;
class SideView;
struct Take;

// Plays a take, measures both fighters on each tick, and returns the faults that players could see.
std::vector<Fault> Inspect(Rehearsal& rehearsal, SideView& view, const Take& take);
