#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/TempState.h"

namespace ZUB
{

// Advances a battle by one tick, without any inputs, so that forecasts can use this, too.
struct CoreUpdate
{
    static void Update(CoreState& core, const BattleSimulationDatabases& databases, TempState& temp);
};

} // namespace ZUB
