#include "tools/moves/Faults.h"

#include "tools/moves/Sheets.h"

#include <gtest/gtest.h>

// Plays every move of every set, on the slimmest and on the broadest body. Fails if a fault is obvious to players.
TEST(FaultsTest, NoMoveLooksBroken)
{
    constexpr float k_worst = 3;
    for (const char* fighter : {"Heron", "Anvil"})
        for (const Fault& fault : FindFaults({.fighter = fighter, .isInEachSet = true}))
            EXPECT_LT(fault.weight, k_worst)
                << fighter << ", " << fault.state << " " << fault.tick << " of " << fault.moveSet << ": " << fault.what
                << ". ./run moves --faults shows it.";
}
