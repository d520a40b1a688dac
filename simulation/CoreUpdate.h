#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/TempState.h"

namespace ZUB
{

// One tick of the battle itself. It knows nothing of inputs, so that forecasts run on it as well.
struct CoreUpdate
{
    static void Update(CoreState& core, const BattleSimulationDatabases& databases, TempState& temp);
};

} // namespace ZUB
