#pragma once

#include "platform/base/Vector2.h"

#include <array>
#include <functional>
#include <string>
#include <vector>

class BattlePicture;

// What two fighters do in a tick.
struct Frame
{
    struct Fighter
    {
        std::string state;
        int tick = 0;        // of the state
        bool isHeld = false; // a blow lands, and time stands still
        Platform::Vector2 place;
        Platform::Vector2 direction;
    };
    std::array<Fighter, 2> fighters;
};

// Lets two rowdies fight, with decks in which the cards of some states are. A seed always gives the same battle.
std::vector<Frame> PlayMatch(int seed, const std::vector<std::string>& states);

// The same, seen: the function is called after each tick that is wanted. The ticks are in order.
void ShowMatch(
    int seed, const std::vector<std::string>& states, const std::array<std::string, 2>& fighters,
    const std::vector<std::size_t>& ticks, const std::function<void(std::size_t tick, BattlePicture& picture)>& show);
