#pragma once

#include "simulation/ActingBattler.h"

namespace ZUB
{

// Computes which inputs a battler can use in the coming tick, and which ones its hand shows as playable.
struct ValidInputUpdate
{
    static void Update(
        const ActingBattler& battler, TickType comingPhase, const SuperExecution& execution,
        const StateDatabase& states);
};

} // namespace ZUB
