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
    return states.Item(battler.State.StateId).Keyframes[battler.State.KeyframeIndex];
}

inline const ProjectileStateKeyframe&
CurrentKeyframe(const ProjectileStateDatabase& states, const ProjectileCoreState& projectile)
{
    const auto& state = projectile.ProjectileState;
    return states.Item(state.ProjectileStateId).Keyframes[state.KeyframeIndex];
}

// Each battler's, looked up once after the battlers have advanced.
using CurrentKeyframes = std::array<const StateKeyframe*, 2>;

inline BattlerCoreState& TargetOf(CoreState& core, const BattlerCoreState& battler)
{
    return core.Battlers[battler.Targeter.Target];
}

inline void EnterState(BattlerCoreState& battler, int stateId, int level) { battler.State = {stateId, level}; }

// Moves battlers and projectiles along their authored states.
struct StateUpdate
{
    // Returns the keyframe that is current then.
    static const StateKeyframe& UpdateBattler(BattlerCoreState& battler, const StateDatabase& states)
    {
        const auto& keyframes = states.Item(battler.State.StateId).Keyframes;
        if (Advance(battler.State, battler.Paused.Ticks))
            return SkipToKeyframe(battler.State, keyframes);
        return keyframes[battler.State.KeyframeIndex];
    }

    // Moves them in the same pass, which nothing in between depends on.
    static void UpdateAllProjectiles(CoreState& core, const ProjectileStateDatabase& states)
    {
        auto& projectiles = core.Projectiles;
        for (std::size_t i = 0; i < projectiles.size();)
        {
            ProjectileCoreState& projectile = projectiles[i];
            auto& state = projectile.ProjectileState;
            if (Advance(state, projectile.Paused.Ticks))
            {
                const ProjectileStateData& data = states.Item(state.ProjectileStateId);
                if (state.CurrentTick > data.Duration || state.HitContact)
                {
                    projectile = projectiles.back();
                    projectiles.pop_back();
                    continue;
                }
                const Float2 movement = SkipToKeyframe(state, data.Keyframes).Position;
                projectile.Position.Value =
                    projectile.Position.Value + TransformVector(movement, projectile.Direction.Value);
            }
            ++i;
        }
    }

    static void PauseAll(CoreState& core)
    {
        for (BattlerCoreState& battler : core.Battlers)
            battler.State.PartialTick += BattleConstants::PartialTicksPerKOPauseUpdate;
        for (ProjectileCoreState& projectile : core.Projectiles)
            projectile.ProjectileState.PartialTick += BattleConstants::PartialTicksPerKOPauseUpdate;
    }

    static bool EnterNextState(CoreState& core, BattlerCoreState& battler, const StateKeyframe& keyframe)
    {
        const NextStateData& next = keyframe.NextState;
        if (next.StateId == -1 || battler.Paused.Ticks > 0 || battler.Health.IsDead)
            return false;
        if (next.ConditionalDistance > 0)
        {
            const float distanceSquared =
                LengthSquared(TargetOf(core, battler).Position.Value - battler.Position.Value);
            if (distanceSquared > next.ConditionalDistance * next.ConditionalDistance)
                return false;
        }
        EnterState(battler, next.StateId, battler.State.Level);
        return true;
    }

private:
    // False while a hit pause holds the state.
    static bool Advance(auto& state, int& pausedTicks)
    {
        if (pausedTicks > 0)
        {
            --pausedTicks;
            state.PartialTick += BattleConstants::PartialTicksPerPausedUpdate;
            return false;
        }
        ++state.CurrentTick;
        state.PartialTick = 0;
        return true;
    }

    template <typename Keyframe>
    static const Keyframe& SkipToKeyframe(auto& state, const std::vector<Keyframe>& keyframes)
    {
        const Keyframe* current = &keyframes[state.KeyframeIndex];
        const Keyframe* last = &keyframes.back();
        for (; current != last && current[1].Tick <= state.CurrentTick; ++current)
            ++state.KeyframeIndex;
        return *current;
    }
};

} // namespace ZUB
