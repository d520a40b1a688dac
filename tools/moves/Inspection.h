#pragma once

#include "tools/moves/Faults.h"

#include <vector>

class Rehearsal;
class SideView;
struct Take;

// Measures both fighters through a whole take, and returns the faults that players could see.
std::vector<Fault> Inspect(Rehearsal& rehearsal, SideView& view, const Take& take);
