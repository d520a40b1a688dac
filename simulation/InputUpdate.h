#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/TempState.h"

namespace ZUB
{

class IBattleInputs;

// Carries out the players' inputs before each tick. After the tick, computes the valid inputs for the next one.
struct InputUpdate
{
    static void
    UpdateBeforeTick(BattleState& battle, const BattleSimulationDatabases& databases, const IBattleInputs& inputs);
    static void UpdateAfterTick(BattleState& battle, const BattleSimulationDatabases& databases, const TempState& temp);
};

} // namespace ZUB
