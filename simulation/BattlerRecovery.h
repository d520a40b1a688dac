#pragma once

#include "simulation/StateUpdate.h"

#include <algorithm>

namespace ZUB
{

// True once a battler has got over what hit it and its state can be left for something.
inline bool CanAct(const BattlerCoreState& battler, const StateKeyframe& keyframe)
{
    return battler.State.CurrentTick >= battler.State.HitStun &&
           keyframe.CancellableInto.actionType != ActionType::None;
}

// True once it may stand or guard as well.
inline bool IsInNeutral(const BattlerCoreState& battler, const StateKeyframe& keyframe)
{
    return CanAct(battler, keyframe) &&
           HasAny(keyframe.CancellableInto.actionType, ActionType::Idle | ActionType::Guard);
}

struct HitCounterReset
{
    static void UpdateBattler(BattlerCoreState& battler) { battler.HitCounter = {}; }
};

struct LifeAndStaminaReset
{
    static void UpdateBattler(BattlerCoreState& battler)
    {
        battler.Stamina.Value = BattleConstants::MaxStamina * BattleConstants::TicksPerStamina;
        battler.Health.Value = battler.Health.MaxValue;
    }
};

struct RecoverStaminaAndDodgeCharges
{
    static void Update(CoreState& core, const StateDatabase& states)
    {
        constexpr int k_most = BattleConstants::MaxStamina * BattleConstants::TicksPerStamina;
        for (BattlerCoreState& battler : core.Battlers)
        {
            if (battler.State.PartialTick == 0)
            {
                const int recovered = states.Item(battler.State.StateId).StaminaRechargeModifier + 1;
                battler.Stamina.Value = std::clamp(battler.Stamina.Value + recovered, 0, k_most);
            }
            battler.DodgeStaling.Value = std::max(0, battler.DodgeStaling.Value - 1);
        }
    }
};

} // namespace ZUB
