#pragma once

#include "platform/base/Vector2.h"

#include <array>
#include <map>
#include <string>
#include <vector>

// What two fighters do, tick by tick.
struct Frame
{
    struct Fighter
    {
        std::string state;
        int tick = 0;        // of the state
        bool isHeld = false; // the blow lands, and time stands still
        Platform::Vector2 place;
        Platform::Vector2 direction;
    };
    std::array<Fighter, 2> fighters;
};

// A state from its beginning until it was left.
struct Take
{
    int fighter = 0; // whose state it is
    bool hits = false;
    std::vector<Frame> frames;
};

// Lets two rowdies fight until each wanted state has been played, with a hit if it can be had. Some may be
// missing: those that nobody got to.
std::map<std::string, Take> Record(const std::vector<std::string>& states);
