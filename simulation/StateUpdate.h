#pragma once

#include "simulation/BattleConstants.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/Float2Extensions.h"

#include <array>

namespace ZUB
{

inline const StateKeyframe& CurrentKeyframe(const StateDatabase& states, const BattlerCoreState& battler)
{
    return states.Item(battler.state.stateId).keyframes[battler.state.keyframeIndex];
}

inline const ProjectileStateKeyframe&
CurrentKeyframe(const ProjectileStateDatabase& states, const ProjectileCoreState& projectile)
{
    const auto& state = projectile.projectileState;
    return states.Item(state.projectileStateId).keyframes[state.keyframeIndex];
}

// The current keyframe of each battler, looked up once after the battlers have advanced.
using CurrentKeyframes = std::array<const StateKeyframe*, 2>;

inline BattlerCoreState& TargetOf(CoreState& core, const BattlerCoreState& battler)
{
    return core.battlers[battler.targeter.target];
}

inline void EnterState(BattlerCoreState& battler, int stateId, int level) { battler.state = {stateId, level}; }

// Moves battlers and projectiles along their authored states.
struct StateUpdate
{
    // Advances the battler's state by a tick, and returns the keyframe that applies then.
    static const StateKeyframe& UpdateBattler(BattlerCoreState& battler, const StateDatabase& states)
    {
        const auto& keyframes = states.Item(battler.state.stateId).keyframes;
        if (Advance(battler.state, battler.paused.ticks))
            return SkipToKeyframe(battler.state, keyframes);
        return keyframes[battler.state.keyframeIndex];
    }

    // Advances and moves each projectile in one step. Battlers need two steps, because they turn to their target in
    // between.
    static void UpdateAllProjectiles(CoreState& core, const ProjectileStateDatabase& states)
    {
        auto& projectiles = core.projectiles;
        for (std::size_t i = 0; i < projectiles.size();)
        {
            ProjectileCoreState& projectile = projectiles[i];
            auto& state = projectile.projectileState;
            if (Advance(state, projectile.paused.ticks))
            {
                const ProjectileStateData& data = states.Item(state.projectileStateId);
                if (state.currentTick > data.duration || state.hitContact)
                {
                    projectile = projectiles.back();
                    projectiles.pop_back();
                    continue;
                }
                const Float2 movement = SkipToKeyframe(state, data.keyframes).position;
                projectile.position.value =
                    projectile.position.value + TransformVector(movement, projectile.direction.value);
            }
            ++i;
        }
    }

    static void PauseAll(CoreState& core)
    {
        for (BattlerCoreState& battler : core.battlers)
            battler.state.partialTick += BattleConstants::PartialTicksPerKOPauseUpdate;
        for (ProjectileCoreState& projectile : core.projectiles)
            projectile.projectileState.partialTick += BattleConstants::PartialTicksPerKOPauseUpdate;
    }

    static bool EnterNextState(CoreState& core, BattlerCoreState& battler, const StateKeyframe& keyframe)
    {
        const NextStateData& next = keyframe.nextState;
        if (next.stateId == -1 || battler.paused.ticks > 0 || battler.health.isDead)
            return false;
        if (next.conditionalDistance > 0)
        {
            const float distanceSquared =
                LengthSquared(TargetOf(core, battler).position.value - battler.position.value);
            if (distanceSquared > next.conditionalDistance * next.conditionalDistance)
                return false;
        }
        EnterState(battler, next.stateId, battler.state.level);
        return true;
    }

private:
    // Returns false if the state can't advance because of a hit pause.
    static bool Advance(auto& state, int& pausedTicks)
    {
        if (pausedTicks > 0)
        {
            --pausedTicks;
            state.partialTick += BattleConstants::PartialTicksPerPausedUpdate;
            return false;
        }
        ++state.currentTick;
        state.partialTick = 0;
        return true;
    }

    template <typename Keyframe>
    static const Keyframe& SkipToKeyframe(auto& state, const std::vector<Keyframe>& keyframes)
    {
        const Keyframe* current = &keyframes[state.keyframeIndex];
        const Keyframe* last = &keyframes.back();
        for (; current != last && current[1].tick <= state.currentTick; ++current)
            ++state.keyframeIndex;
        return *current;
    }
};

} // namespace ZUB
