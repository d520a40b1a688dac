#pragma once

#include "fighters/Clips.h"
#include "fighters/Pose.h"

#include <string_view>

namespace Art
{

// How a fighter gets to its next pose.
enum class Way
{
    Even,   // slow, fast, slow
    Strike, // ever faster, and stops dead
    Swing,  // the same for what is heavy and long
    Arrive, // fast, then ever slower
    Spring  // beyond it and back
};

struct Beat
{
    float tick = 0;
    Pose pose;
    Way way = Way::Even;
};

struct Choreography
{
    std::vector<Beat> beats; // in the order of their ticks
    bool isLooping = false;
};

// What the fighter does in a state. Throws std::runtime_error for a state that nobody has given a move.
Choreography Choreograph(const Timing& timing);

// Poses that the game's menus ask for.
std::vector<std::pair<std::string, Choreography>> MenuChoreographies();

} // namespace Art
