#pragma once

#include "tools/moves/Rehearsal.h"

#include <functional>
#include <string>
#include <vector>

struct Options;

// A state to play, from its first tick until a moment after its end.
struct Take
{
    std::string name;
    Rehearsal::Scene scene;
    int steps = 0;
    int contact = 0; // the step after which the attack hits; 0 if it doesn't
};

// A label: the fighter's tick, and his state once the take's own state is over.
std::string NameOfMoment(const Rehearsal& rehearsal, const Take& take);

// Plans the wanted states, each with the first move set that has it, or with every such set if isInEachSet.
void ForEachMoveSet(
    const Options& options,
    const std::function<void(const std::string& moveSet, Rehearsal& rehearsal, const std::vector<Take>& takes)>& show);
