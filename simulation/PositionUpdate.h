#pragma once

#include "simulation/Float2Extensions.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{

struct PositionUpdate
{
    static constexpr float BattlerMinDistance = 1;
    static constexpr float BattlerMaxDistance = 10;

    static void UpdateBattlerPosition(BattlerCoreState& battler, const StateKeyframe& keyframe)
    {
        if (battler.state.partialTick != 0)
            return;
        battler.previousPosition = battler.position;
        Float2& position = battler.position.value;
        position = position + TransformVector(keyframe.position, battler.direction.value);

        // Each tick applies a sixteenth of the remaining knockback. Once little is left, all of it is applied.
        Float2& knockback = battler.knockbackPosition.value;
        if (knockback != Float2{})
        {
            Float2 rest = knockback * 0.9375f;
            if (static_cast<double>(LengthSquared(rest)) < 1e-6)
                rest = {};
            position = position + (knockback - rest);
            knockback = rest;
        }
    }

    // Battlers that are too close are pushed apart, each by half the overlap. Battlers that are too far apart are
    // pulled together, each in proportion to how far it has moved in this tick.
    static void UpdatePositionRestrictions(BattlerCoreState& first, BattlerCoreState& second)
    {
        Float2& p0 = first.position.value;
        Float2& p1 = second.position.value;
        const Float2 way = p1 - p0;
        const float lengthSquared = LengthSquared(way);
        const bool isTooClose = lengthSquared < BattlerMinDistance * BattlerMinDistance;
        if (!isTooClose && !(lengthSquared > BattlerMaxDistance * BattlerMaxDistance))
            return;

        const float length = std::sqrt(lengthSquared);
        const Float2 normal = Normalized(way, lengthSquared, length);
        if (isTooClose)
        {
            const Float2 push = normal * ((BattlerMinDistance - length) * 0.5f);
            p0 = p0 - push;
            p1 = p1 + push;
        }
        else
        {
            const Float2 excess = normal * (BattlerMaxDistance - length);
            const float moved0 = Length(p0 - first.previousPosition.value);
            const float moved1 = Length(p1 - second.previousPosition.value);
            const float share = moved0 + moved1 > 0 ? moved0 / (moved0 + moved1) : 0.5f;
            p0 = p0 - excess * share;
            p1 = p1 + excess * (1 - share);
        }
    }

    // Keyframes of a super's cinematic can hold the target at an offset from the attacker.
    static void
    UpdateTargetBind(const BattlerCoreState& source, const StateKeyframe& keyframe, BattlerCoreState& target)
    {
        if (source.state.partialTick != 0 || !keyframe.bindTarget)
            return;
        target.knockbackPosition.value = {};
        target.position.value =
            source.position.value + TransformVector(keyframe.bindTarget->offset, source.direction.value);
    }
};

} // namespace ZUB
