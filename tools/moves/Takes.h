#pragma once

#include "tools/moves/Rehearsal.h"

#include <functional>
#include <string>
#include <vector>

struct Options;

// What a state is like from its first tick on: as long as it lasts, and a moment of what follows.
struct Take
{
    std::string name;
    Rehearsal::Scene scene;
    int steps = 0;
    int contact = 0; // when it lands; 0 for never
};

// By the fighter's tick, and by his state once the take's own is over.
std::string NameOfMoment(const Rehearsal& rehearsal, const Take& take);

// Plans the wanted states, each with the first move set that has it, or with all that do.
void ForEachMoveSet(
    const Options& options,
    const std::function<void(const std::string& moveSet, Rehearsal& rehearsal, const std::vector<Take>& takes)>& show);
