#pragma once

#include "simulation/StateUpdate.h"

#include <algorithm>

namespace ZUB
{

// True once a battler's hit stun is over and its state can be cancelled into at least one action.
inline bool CanAct(const BattlerCoreState& battler, const StateKeyframe& keyframe)
{
    return battler.state.currentTick >= battler.state.hitStun &&
           keyframe.cancellableInto.actionType != ActionType::None;
}

// True if the battler can act, and can also go idle or guard.
inline bool IsInNeutral(const BattlerCoreState& battler, const StateKeyframe& keyframe)
{
    return CanAct(battler, keyframe) &&
           HasAny(keyframe.cancellableInto.actionType, ActionType::Idle | ActionType::Guard);
}

struct HitCounterReset
{
    static void UpdateBattler(BattlerCoreState& battler) { battler.hitCounter = {}; }
};

struct LifeAndStaminaReset
{
    static void UpdateBattler(BattlerCoreState& battler)
    {
        battler.stamina.value = BattleConstants::MaxStamina * BattleConstants::TicksPerStamina;
        battler.health.value = battler.health.maxValue;
    }
};

struct RecoverStaminaAndDodgeCharges
{
    static void Update(CoreState& core, const StateDatabase& states)
    {
        constexpr int k_max = BattleConstants::MaxStamina * BattleConstants::TicksPerStamina;
        for (BattlerCoreState& battler : core.battlers)
        {
            if (battler.state.partialTick == 0)
            {
                const int recovered = states.Item(battler.state.stateId).staminaRechargeModifier + 1;
                battler.stamina.value = std::clamp(battler.stamina.value + recovered, 0, k_max);
            }
            battler.dodgeStaling.value = std::max(0, battler.dodgeStaling.value - 1);
        }
    }
};

} // namespace ZUB
