#include "tools/moves/Faults.h"

#include "tools/moves/Sheets.h"

#include <gtest/gtest.h>

// Every move of every set, both fighters: nothing that a player would tell others about.
TEST(FaultsTest, NoMoveLooksBroken)
{
    constexpr float k_worst = 3;
    for (const Fault& fault : FindFaults({.isInEachSet = true}))
        EXPECT_LT(fault.weight, k_worst) << fault.state << " " << fault.tick << " of " << fault.moveSet << ": "
                                         << fault.what << ". ./run moves --faults shows it.";
}
