#pragma once

#include "simulation/Float2Extensions.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{

// A battler keeps turning towards its target until the target escapes tracking. After that, it doesn't turn until it
// has locked on again.
struct TargetingUpdate
{
    static void UpdateBattlerTargetable(BattlerCoreState& battler, const StateKeyframe& keyframe)
    {
        if (battler.state.partialTick == 0 && HasAny(keyframe.targeting, Targeting::EscapeTracking))
            ++battler.targetable.version;
    }

    static void
    UpdateBattlerTargeter(BattlerCoreState& battler, const StateKeyframe& keyframe, const BattlerCoreState& target)
    {
        if (battler.state.partialTick != 0)
            return;
        if (HasAny(keyframe.targeting, Targeting::UpdateTracking))
            battler.targeter.lockedVersion = target.targetable.version;
        if (HasAny(keyframe.targeting, Targeting::TurnToTarget) &&
            battler.targeter.lockedVersion == target.targetable.version)
        {
            const Float2 way = target.position.value - battler.position.value;
            const float lengthSquared = LengthSquared(way);
            battler.direction.value = Normalized(way, lengthSquared, std::sqrt(lengthSquared));
        }
    }
};

} // namespace ZUB
