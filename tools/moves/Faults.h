#pragma once

#include "platform/pixels/Pixels.h"

#include <string>
#include <vector>

struct Options;

// A visible mistake in a move's animation.
struct Fault
{
    std::string state; // the state of the fighter who shows the fault
    std::string what;
    int tick = 0; // when the fault is worst
    int ticks = 0;
    float size = 0;   // in cm: a depth, height or distance, depending on the kind of fault
    float weight = 0; // severity; below 1, players don't notice the fault

    std::string take; // where it was found: the state that the fighter was told to enter
    std::string moveSet;
    int battler = 0; // 1 is the opponent
    int step = 0;
    Platform::Pixels picture; // only for the worst faults
};

// Plays the wanted states, and measures both fighters. The worst come first.
std::vector<Fault> FindFaults(const Options& options);
