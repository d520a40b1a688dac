#pragma once

#include "simulation/ActingBattler.h"

namespace ZUB
{

// Starts what the chosen inputs ask for, supers apart.
struct InputNormalAndSpecialHandler
{
    static void Update(const ActingBattler& battler, int tick);
};

// Which of a battler's dodges it gets after those it has just made.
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
