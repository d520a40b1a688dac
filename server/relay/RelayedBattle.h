#pragma once

#include "battle/online/GameMessages.h"

namespace ZUB
{

// What the relay knows about a battle. Arrays of two are indexed by the player's slot.
struct RelayedBattle
{
    std::uint32_t id = 0;
    bool isRanked = false;
    BattleSettingsMessage settings;
    std::array<std::vector<std::uint8_t>, 2> inputs; // one for each tick, as both clients have simulated them
    std::array<bool, 2> hasBackedOut{};              // left before the start, so the battle never began
    std::array<int, 2> knownTicks{};                 // ticks for which each player's client has both inputs
    double seconds = 0;                              // since its first tick; 0 if it never began
    int decidedInputs = 0;                           // overdue inputs that the relay decided for connected players
};

} // namespace ZUB
