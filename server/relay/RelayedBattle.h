#pragma once

#include "battle/online/GameMessages.h"

namespace ZUB
{

// What the relay knows of a battle. Pairs are by slot.
struct RelayedBattle
{
    std::uint32_t id = 0;
    bool isRanked = false;
    BattleSettingsMessage settings;
    std::array<std::vector<std::uint8_t>, 2> inputs; // by tick, as both games have played them
    std::array<bool, 2> hasBackedOut{};              // so the battle never began
    std::array<int, 2> knownTicks{};                 // ticks for which each player's game has both inputs
    double seconds = 0;                              // since its first tick; 0 if it never began
    int decidedInputs = 0;                           // overdue ones that the relay decided for connected players
};

} // namespace ZUB
