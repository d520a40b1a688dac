#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/TempState.h"

namespace ZUB
{

// Applies a tick's hits: each hit deals its damage, and the target reacts to the hit with the highest priority.
struct HitHandler
{
    static void Update(CoreState& core, const HitReactionSetDatabase& reactions, const TempState& temp);
};

struct CheckBattleEnd
{
    static void Update(CoreState& core);
};

} // namespace ZUB
