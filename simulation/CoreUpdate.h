#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/TempState.h"

namespace ZUB
{

// One tick of the battle without any inputs, so that forecasts can use it too.
struct CoreUpdate
{
    static void Update(CoreState& core, const BattleSimulationDatabases& databases, TempState& temp);
};

} // namespace ZUB
