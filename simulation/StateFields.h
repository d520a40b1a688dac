#pragma once

#include "simulation/BattleState.h"

namespace ZUB
{

// Lists every field of every state record, for hashes and descriptions. Add new fields here too, or hashes miss them.
struct StateFields
{
    static void Of(const BattleState& s, auto&& visit)
    {
        visit("CoreState", s.coreState);
        visit("InputState", s.inputState);
    }

    static void Of(const CoreState& s, auto&& visit)
    {
        visit("GlobalBattleState", s.globalBattleState);
        visit("GameResult", s.gameResult);
        visit("Battlers", s.battlers);
        visit("Projectiles", s.projectiles);
    }

    static void Of(const GlobalBattleState& s, auto&& visit)
    {
        visit("IsTrainingMode", s.isTrainingMode);
        visit("GlobalTick", s.globalTick);
        visit("GlobalStateStartTick", s.globalStateStartTick);
        visit("TimeLimitRemainingTicks", s.timeLimitRemainingTicks);
        visit("TickType", s.tickType);
        visit("SuperTimeSourceId", s.superTimeSourceId);
        visit("NextTickType", s._nextTickType);
        visit("NextSuperTimeSourceId", s._nextSuperTimeSourceId);
    }

    static void Of(const GameResult& s, auto&& visit)
    {
        visit("GameEndReason", s.gameEndReason);
        visit("WinnerId", s.winnerId);
        visit("ScoreData0", s.scoreData0);
        visit("ScoreData1", s.scoreData1);
    }

    static void Of(const ScoreData& s, auto&& visit)
    {
        visit("Health", s.health);
        visit("Damage", s.damage);
        visit("Overkill", s.overkill);
    }

    static void Of(const Float2& s, auto&& visit)
    {
        visit("x", s.x);
        visit("y", s.y);
    }

    static void Of(const BattlerCoreState& s, auto&& visit)
    {
        visit("State.StateId", s.state.stateId);
        visit("State.Level", s.state.level);
        visit("State.CurrentTick", s.state.currentTick);
        visit("State.PartialTick", s.state.partialTick);
        visit("State.KeyframeIndex", s.state.keyframeIndex);
        visit("State.HitStun", s.state.hitStun);
        visit("Paused.Ticks", s.paused.ticks);
        visit("Targetable.Version", s.targetable.version);
        visit("Targeter.Target", s.targeter.target);
        visit("Targeter.LockedVersion", s.targeter.lockedVersion);
        visit("HitKnockbackTarget", s.hitKnockbackTarget.value);
        visit("Position", s.position.value);
        visit("PreviousPosition", s.previousPosition.value);
        visit("KnockbackPosition", s.knockbackPosition.value);
        visit("Direction", s.direction.value);
        visit("Health.Value", s.health.value);
        visit("Health.MaxValue", s.health.maxValue);
        visit("Health.IsDead", s.health.isDead);
        visit("Stamina", s.stamina.value);
        visit("DodgeStaling", s.dodgeStaling.value);
        visit("HitCounter.Value", s.hitCounter.value);
        visit("HitCounter.TotalDamage", s.hitCounter.totalDamage);
        visit("Statistics", s.statistics);
    }

    static void Of(const Statistics& s, auto&& visit)
    {
        visit("DodgeExecuted", s.dodgeExecuted);
        visit("BackdashExecuted", s.backdashExecuted);
        visit("HomingDashExecuted", s.homingDashExecuted);
        visit("NormalExecuted", s.normalExecuted);
        visit("SpecialExecuted", s.specialExecuted);
        visit("SuperExecuted", s.superExecuted);
        visit("LastCommandType", s.lastCommandType);
        visit("MovementHit", s.movementHit);
        visit("MainNormalHit", s.mainNormalHit);
        visit("BlockedHit", s.blockedHit);
        visit("SuperHit", s.superHit);
    }

    static void Of(const ProjectileCoreState& s, auto&& visit)
    {
        visit("Projectile.OwnerId", s.projectile.ownerId);
        visit("Projectile.InstanceId", s.projectile.instanceId);
        visit("Projectile.CommandType", s.projectile.commandType);
        visit("ProjectileState.ProjectileStateId", s.projectileState.projectileStateId);
        visit("ProjectileState.Level", s.projectileState.level);
        visit("ProjectileState.CurrentTick", s.projectileState.currentTick);
        visit("ProjectileState.PartialTick", s.projectileState.partialTick);
        visit("ProjectileState.KeyframeIndex", s.projectileState.keyframeIndex);
        visit("ProjectileState.HitContact", s.projectileState.hitContact);
        visit("Paused.Ticks", s.paused.ticks);
        visit("Position", s.position.value);
        visit("Direction", s.direction.value);
    }

    static void Of(const InputState& s, auto&& visit)
    {
        visit("SuperExecution.NextMainActionIndex", s.superExecution.nextMainActionIndex);
        visit("SuperExecution.NextPreActionIndex", s.superExecution.nextPreActionIndex);
        visit("Battlers", s.battlers);
    }

    static void Of(const BattlerInputState& s, auto&& visit)
    {
        visit("InputBuffer", s.inputBuffer);
        visit("InputUsed", s.inputUsed.bits);
        visit("ChosenInputTick", s.chosenInputTick);
        visit("ComboStep", s.comboStep);
        visit("Cards", s.cards);
        visit("DeckSize", s.deckSize);
        visit("SuperLength", s.superLength);
        visit("RandomGenerator", s.randomGenerator);
        visit("PlayableInput", s.playableInput.bits);
        visit("ValidInput", s.validInput.bits);
    }

    static void Of(const ByteList& s, auto&& visit)
    {
        visit("Length", s.length);
        visit("Items", s.items);
    }
};

} // namespace ZUB
