#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/TempState.h"

namespace ZUB
{

// Every hit deals its damage, and each battler reacts to the strongest.
struct HitHandler
{
    static void Update(CoreState& core, const HitReactionSetDatabase& reactions, const TempState& temp);
};

struct CheckBattleEnd
{
    static void Update(CoreState& core);
};

} // namespace ZUB
