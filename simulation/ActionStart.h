#pragma once

#include "simulation/ActingBattler.h"

namespace ZUB
{

// Starts the actions of the chosen inputs, except supers.
struct InputNormalAndSpecialHandler
{
    static void Update(const ActingBattler& battler, int tick);
};

// The staling tier of the next dodge, an index into BattlerData::dodgeActions. Repeated dodges raise it.
inline int DodgeTier(const BattlerCoreState& battler)
{
    constexpr int k_width = BattleConstants::TicksPerDodgeStalingRecover;
    return (battler.dodgeStaling.value + k_width - 1) / k_width;
}

// After its last hit the combo starts anew.
inline int NextComboStep(const BattlerData& battler, const BattlerInputState& input)
{
    return input.comboStep < static_cast<int>(battler.mainComboActions.size()) ? input.comboStep : 0;
}

} // namespace ZUB
