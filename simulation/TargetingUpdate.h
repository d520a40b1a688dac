#pragma once

#include "simulation/Float2Extensions.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{

// A battler keeps facing its target until that escapes tracking, and then until it locks on again.
struct TargetingUpdate
{
    static void UpdateBattlerTargetable(BattlerCoreState& battler, const StateKeyframe& keyframe)
    {
        if (battler.State.PartialTick == 0 && HasAny(keyframe.Targeting, Targeting::EscapeTracking))
            ++battler.Targetable.Version;
    }

    static void
    UpdateBattlerTargeter(BattlerCoreState& battler, const StateKeyframe& keyframe, const BattlerCoreState& target)
    {
        if (battler.State.PartialTick != 0)
            return;
        if (HasAny(keyframe.Targeting, Targeting::UpdateTracking))
            battler.Targeter.LockedVersion = target.Targetable.Version;
        if (HasAny(keyframe.Targeting, Targeting::TurnToTarget) &&
            battler.Targeter.LockedVersion == target.Targetable.Version)
        {
            const Float2 way = target.Position.Value - battler.Position.Value;
            const float lengthSquared = LengthSquared(way);
            battler.Direction.Value = Normalized(way, lengthSquared, std::sqrt(lengthSquared));
        }
    }
};

} // namespace ZUB
