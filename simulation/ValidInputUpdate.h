#pragma once

#include "simulation/ActingBattler.h"

namespace ZUB
{

// Works out what each battler may do in the coming tick, and what its hand shows as playable.
struct ValidInputUpdate
{
    static void Update(
        const ActingBattler& battler, TickType comingPhase, const SuperExecution& execution,
        const StateDatabase& states);
};

} // namespace ZUB
