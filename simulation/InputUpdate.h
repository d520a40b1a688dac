#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/TempState.h"

namespace ZUB
{

class IBattleInputs;

// What players do to the battle: before each of its ticks their inputs act, after it the next ones are judged.
struct InputUpdate
{
    static void
    UpdateBeforeTick(BattleState& battle, const BattleSimulationDatabases& databases, const IBattleInputs& inputs);
    static void UpdateAfterTick(BattleState& battle, const BattleSimulationDatabases& databases, const TempState& temp);
};

} // namespace ZUB
