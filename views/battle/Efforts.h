#pragma once

#include <array>

namespace ZUB
{

class BattleModel;

// The ticks on which a fighter last put all his strength into a blow, and last took such a one. Go back along with the
// battle.
struct Efforts
{
    struct Fighter
    {
        int strikes = -1000;
        int hurts = -1000;
    };
    std::array<Fighter, 2> fighters;

    void Advance(const BattleModel& model); // after each whole tick
};

} // namespace ZUB
