#pragma once

#include "simulation/BattleConstants.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/Float2Extensions.h"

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

inline BattlerCoreState& TargetOf(CoreState& core, const BattlerCoreState& battler)
{
    return core.Battlers[battler.Targeter.Target];
}

inline void EnterState(BattlerCoreState& battler, int stateId, int level) { battler.State = {stateId, level}; }

// Moves battlers and projectiles along their authored states.
struct StateUpdate
{
    static void UpdateBattler(BattlerCoreState& battler, const StateDatabase& states)
    {
        if (!Advance(battler.State, battler.Paused.Ticks))
            return;
        SkipToKeyframe(battler.State, states.Item(battler.State.StateId).Keyframes);
    }

    static void UpdateAllProjectiles(CoreState& core, const ProjectileStateDatabase& states)
    {
        auto& projectiles = core.Projectiles;
        for (std::size_t i = 0; i < projectiles.size();)
        {
            auto& state = projectiles[i].ProjectileState;
            if (Advance(state, projectiles[i].Paused.Ticks))
            {
                const ProjectileStateData& data = states.Item(state.ProjectileStateId);
                if (state.CurrentTick > data.Duration || state.HitContact)
                {
                    projectiles[i] = projectiles.back();
                    projectiles.pop_back();
                    continue;
                }
                SkipToKeyframe(state, data.Keyframes);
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

    // Automatic transitions: a keyframe that was reached in the last tick hands over before this one.
    static void EnterNextStates(CoreState& core, const StateDatabase& states)
    {
        for (BattlerCoreState& battler : core.Battlers)
        {
            if (battler.Paused.Ticks > 0)
                continue;
            const NextStateData& next = CurrentKeyframe(states, battler).NextState;
            if (next.StateId == -1 || battler.Health.IsDead)
                continue;
            if (next.ConditionalDistance > 0)
            {
                const Float2 target = TargetOf(core, battler).Position.Value;
                if (LengthSquared(target - battler.Position.Value) >
                    next.ConditionalDistance * next.ConditionalDistance)
                    continue;
            }
            EnterState(battler, next.StateId, battler.State.Level);
        }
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

    static void SkipToKeyframe(auto& state, const auto& keyframes)
    {
        const int last = static_cast<int>(keyframes.size()) - 1;
        while (state.KeyframeIndex < last && keyframes[state.KeyframeIndex + 1].Tick <= state.CurrentTick)
            ++state.KeyframeIndex;
    }
};

} // namespace ZUB
