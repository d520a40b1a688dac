#pragma once

#include "simulation/BattleState.h"

namespace ZUB
{

// Lists every field of every state record in order: a new field belongs here too, or hashes won't see it.
struct StateFields
{
    static void Of(const BattleState& s, auto&& visit)
    {
        visit("CoreState", s.CoreState);
        visit("InputState", s.InputState);
    }

    static void Of(const CoreState& s, auto&& visit)
    {
        visit("GlobalBattleState", s.GlobalBattleState);
        visit("GameResult", s.GameResult);
        visit("Battlers", s.Battlers);
        visit("Projectiles", s.Projectiles);
    }

    static void Of(const GlobalBattleState& s, auto&& visit)
    {
        visit("IsTrainingMode", s.IsTrainingMode);
        visit("GlobalTick", s.GlobalTick);
        visit("GlobalStateStartTick", s.GlobalStateStartTick);
        visit("TimeLimitRemainingTicks", s.TimeLimitRemainingTicks);
        visit("TickType", s.TickType);
        visit("SuperTimeSourceId", s.SuperTimeSourceId);
        visit("NextTickType", s._nextTickType);
        visit("NextSuperTimeSourceId", s._nextSuperTimeSourceId);
    }

    static void Of(const GameResult& s, auto&& visit)
    {
        visit("GameEndReason", s.GameEndReason);
        visit("WinnerId", s.WinnerId);
        visit("ScoreData0", s.ScoreData0);
        visit("ScoreData1", s.ScoreData1);
    }

    static void Of(const ScoreData& s, auto&& visit)
    {
        visit("Health", s.Health);
        visit("Damage", s.Damage);
        visit("Overkill", s.Overkill);
    }

    static void Of(const Float2& s, auto&& visit)
    {
        visit("x", s.x);
        visit("y", s.y);
    }

    static void Of(const BattlerCoreState& s, auto&& visit)
    {
        visit("State.StateId", s.State.StateId);
        visit("State.Level", s.State.Level);
        visit("State.CurrentTick", s.State.CurrentTick);
        visit("State.PartialTick", s.State.PartialTick);
        visit("State.KeyframeIndex", s.State.KeyframeIndex);
        visit("State.HitStun", s.State.HitStun);
        visit("Paused.Ticks", s.Paused.Ticks);
        visit("Targetable.Version", s.Targetable.Version);
        visit("Targeter.Target", s.Targeter.Target);
        visit("Targeter.LockedVersion", s.Targeter.LockedVersion);
        visit("HitKnockbackTarget", s.HitKnockbackTarget.Value);
        visit("Position", s.Position.Value);
        visit("PreviousPosition", s.PreviousPosition.Value);
        visit("KnockbackPosition", s.KnockbackPosition.Value);
        visit("Direction", s.Direction.Value);
        visit("Health.Value", s.Health.Value);
        visit("Health.MaxValue", s.Health.MaxValue);
        visit("Health.IsDead", s.Health.IsDead);
        visit("Stamina", s.Stamina.Value);
        visit("DodgeStaling", s.DodgeStaling.Value);
        visit("HitCounter.Value", s.HitCounter.Value);
        visit("HitCounter.TotalDamage", s.HitCounter.TotalDamage);
        visit("Statistics", s.Statistics);
    }

    static void Of(const Statistics& s, auto&& visit)
    {
        visit("DodgeExecuted", s.DodgeExecuted);
        visit("BackdashExecuted", s.BackdashExecuted);
        visit("HomingDashExecuted", s.HomingDashExecuted);
        visit("NormalExecuted", s.NormalExecuted);
        visit("SpecialExecuted", s.SpecialExecuted);
        visit("SuperExecuted", s.SuperExecuted);
        visit("LastCommandType", s.LastCommandType);
        visit("MovementHit", s.MovementHit);
        visit("MainNormalHit", s.MainNormalHit);
        visit("BlockedHit", s.BlockedHit);
        visit("SuperHit", s.SuperHit);
    }

    static void Of(const ProjectileCoreState& s, auto&& visit)
    {
        visit("Projectile.OwnerId", s.Projectile.OwnerId);
        visit("Projectile.InstanceId", s.Projectile.InstanceId);
        visit("Projectile.CommandType", s.Projectile.CommandType);
        visit("ProjectileState.ProjectileStateId", s.ProjectileState.ProjectileStateId);
        visit("ProjectileState.Level", s.ProjectileState.Level);
        visit("ProjectileState.CurrentTick", s.ProjectileState.CurrentTick);
        visit("ProjectileState.PartialTick", s.ProjectileState.PartialTick);
        visit("ProjectileState.KeyframeIndex", s.ProjectileState.KeyframeIndex);
        visit("ProjectileState.HitContact", s.ProjectileState.HitContact);
        visit("Paused.Ticks", s.Paused.Ticks);
        visit("Position", s.Position.Value);
        visit("Direction", s.Direction.Value);
    }

    static void Of(const InputState& s, auto&& visit)
    {
        visit("SuperExecution.NextMainActionIndex", s.SuperExecution.NextMainActionIndex);
        visit("SuperExecution.NextPreActionIndex", s.SuperExecution.NextPreActionIndex);
        visit("Battlers", s.Battlers);
    }

    static void Of(const BattlerInputState& s, auto&& visit)
    {
        visit("InputBuffer", s.InputBuffer);
        visit("InputUsed", s.InputUsed.Bits);
        visit("ChosenInputTick", s.ChosenInputTick);
        visit("ComboStep", s.ComboStep);
        visit("Cards", s.Cards);
        visit("DeckSize", s.DeckSize);
        visit("SuperLength", s.SuperLength);
        visit("RandomGenerator", s.RandomGenerator);
        visit("PlayableInput", s.PlayableInput.Bits);
        visit("ValidInput", s.ValidInput.Bits);
    }

    static void Of(const ByteList& s, auto&& visit)
    {
        visit("Length", s.Length);
        visit("Items", s.Items);
    }
};

} // namespace ZUB
