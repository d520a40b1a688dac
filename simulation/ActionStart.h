#pragma once

#include "simulation/ActingBattler.h"

namespace ZUB
{

// Starts the action of a battler's chosen input, unless it is a super.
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

// The index of the combo's next hit. After the last hit, the combo starts over.
inline int NextComboStep(const BattlerData& battler, const BattlerInputState& input)
{
    return input.comboStep < static_cast<int>(battler.mainComboActions.size()) ? input.comboStep : 0;
}

} // namespace ZUB
