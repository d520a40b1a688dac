#include "simulation/HitDetection.h"

#include "simulation/Float2Extensions.h"
#include "simulation/LevelScaling.h"

namespace ZUB
{
namespace
{

// A battler or one of its projectiles.
struct Attacker
{
    int OwnerId;
    int InstanceId;
    int Level;
    ZUB::CommandType CommandType;
    Float2 Position;
    Float2 Direction;
};

Attacker AsAttacker(int id, const BattlerCoreState& battler)
{
    const auto& state = battler.State;
    return {
        id,
        state.StateId * 1000 + id,
        state.Level,
        battler.Statistics.LastCommandType,
        battler.Position.Value,
        battler.Direction.Value};
}

Hit CreateHit(
    const CoreState& core, const Attacker& attacker, const HitBoxEffect::Data& effect, const HitBoxEffect::KOData& onKO)
{
    Hit hit;
    hit.Direction = attacker.Direction;
    hit.Damage = LevelScaling::Calculate(effect.Damage, attacker.Level);
    hit.IsKillingDamage = effect.IsKillingDamage;
    hit.Priority = effect.Priority;
    hit.HitPause = effect.HitPause;
    hit.HitStun = effect.HitStun;
    hit.OwnerId = attacker.OwnerId;
    hit.TargetId = core.Battlers[attacker.OwnerId].Targeter.Target;
    hit.InstanceId = effect.HitId * 10 + core.GlobalBattleState.GlobalTick * 100000 + attacker.InstanceId;
    hit.HitId = effect.HitId;
    hit.HitReactionSetId = effect.HitReactionSetId;
    hit.KOHitReactionSetId = onKO.HitReactionSetId;
    hit.KOKnockbackOffset = TransformVector(onKO.Knockback.offset, attacker.Direction);
    return hit;
}

void CountHit(CommandType commandType, Statistics& owner, Statistics& target, bool isBlocked)
{
    switch (commandType)
    {
    case CommandType::Super:
        ++owner.SuperHit;
        break;
    case CommandType::Normal:
        ++owner.MainNormalHit;
        target.BlockedHit += isBlocked;
        break;
    case CommandType::Movement:
        ++owner.MovementHit;
        break;
    case CommandType::None:
    case CommandType::Special:
        break;
    }
}

const HitBoxEffect::Data& ChooseEffect(const HitBoxEffect& effect, const HitImmunity& immunity)
{
    if (immunity.isGuarding)
        return effect.EffectOnBlock;
    return immunity.isJuggling ? effect.EffectOnJuggle : effect.EffectOnHit;
}

// Comes before everything else, because nearly every hit box fails it.
bool Reaches(const HitBox& hitBox, Float2 position, Float2 direction, Float2 target)
{
    return BattlerHitDetection::CheckHitBoxHit(
        hitBox, direction, target - (position + TransformVector(hitBox.offset, direction)));
}

const HitBoxEffect::Data&
Land(const Attacker& attacker, const HitDefData& hitDef, CoreState& core, const HitImmunity& immunity, TempState& temp)
{
    const HitBoxEffect::Data& effect = ChooseEffect(hitDef.HitBoxEffect, immunity);
    Hit& hit = temp.Hits.emplace_back(CreateHit(core, attacker, effect, hitDef.HitBoxEffect.OverrideOnKO));
    if (immunity.isSuperArmor && !effect.IsCinematicSequenceStarter)
        hit.HitReactionSetId = -1;
    else
        hit.KnockbackOffset = TransformVector(effect.Knockback.offset, attacker.Direction);

    if (effect.IsCinematicSequenceStarter)
        temp.SuperStartRequests.push_back(attacker.OwnerId);
    if (!hitDef.IsSecondaryHit)
        CountHit(
            attacker.CommandType, core.Battlers[hit.OwnerId].Statistics, core.Battlers[hit.TargetId].Statistics,
            immunity.isGuarding);
    return effect;
}

// Whoever is held by a pause ends the search for everyone after it.
bool EndsDetection(int partialTick) { return partialTick != 0; }

} // namespace

void BattlerHitDetection::Update(
    CoreState& core, const CurrentKeyframes& keyframes, const ProjectileStateDatabase& projectileStates,
    TempState& temp)
{
    for (int id = 0; id < 2; ++id)
    {
        BattlerCoreState& battler = core.Battlers[id];
        if (EndsDetection(battler.State.PartialTick))
            return;
        if (!keyframes[id]->HitDef)
            continue;

        const HitDefData& hitDef = *keyframes[id]->HitDef;
        const BattlerCoreState& target = TargetOf(core, battler);
        const HitImmunity& immunity = keyframes[battler.Targeter.Target]->HitImmunity;
        if (immunity.isImmune ||
            !Reaches(hitDef.HitBox, battler.Position.Value, battler.Direction.Value, target.Position.Value))
            continue;

        const HitBoxEffect::Data& effect = Land(AsAttacker(id, battler), hitDef, core, immunity, temp);
        temp.HitPriorities[id] = effect.Priority;
        battler.Paused.Ticks = effect.HitPause;
        battler.Targeter.LockedVersion = target.Targetable.Version;
    }

    for (ProjectileCoreState& projectile : core.Projectiles)
    {
        if (EndsDetection(projectile.ProjectileState.PartialTick))
            return;
        const ProjectileStateKeyframe& keyframe = CurrentKeyframe(projectileStates, projectile);
        if (!keyframe.HitDef)
            continue;

        const auto& [ownerId, instanceId, commandType] = projectile.Projectile;
        const int targetId = core.Battlers[ownerId].Targeter.Target;
        const HitImmunity& immunity = keyframes[targetId]->HitImmunity;
        const Float2 position = projectile.Position.Value;
        const Float2 direction = projectile.Direction.Value;
        if (immunity.isImmune ||
            !Reaches(keyframe.HitDef->HitBox, position, direction, core.Battlers[targetId].Position.Value))
            continue;

        auto& state = projectile.ProjectileState;
        const Attacker attacker{
            ownerId, state.ProjectileStateId * 1000 + instanceId, state.Level, commandType, position, direction};
        projectile.Paused.Ticks = Land(attacker, *keyframe.HitDef, core, immunity, temp).HitPause;
        state.HitContact = true;
    }
}

bool BattlerHitDetection::CheckHitBoxHit(const HitBox& hitBox, Float2 currentDirection, Float2 hitBoxCenterToTarget)
{
    const float distanceSquared = LengthSquared(hitBoxCenterToTarget);
    if (distanceSquared < hitBox.minDistance * hitBox.minDistance ||
        distanceSquared > hitBox.maxDistance * hitBox.maxDistance)
        return false;
    if (hitBox.angle <= 0 || hitBox.angle >= 180)
        return true;
    return Dot(currentDirection, hitBoxCenterToTarget) >= std::sqrt(distanceSquared) * hitBox.angleCosine;
}

void BattlerCinematicHit::Update(CoreState& core, int sourceId, const StateKeyframe& keyframe, TempState& temp)
{
    BattlerCoreState& source = core.Battlers[sourceId];
    if (source.State.PartialTick != 0 || !keyframe.HitDef)
        return;

    const Attacker attacker = AsAttacker(sourceId, source);
    const HitBoxEffect& effects = keyframe.HitDef->HitBoxEffect;
    const HitBoxEffect::Data& effect = effects.EffectOnHit;
    Hit& hit = temp.Hits.emplace_back(CreateHit(core, attacker, effect, effects.OverrideOnKO));

    switch (effect.Knockback.type)
    {
    case KnockbackData::Type::None:
        break;
    case KnockbackData::Type::Parallel:
        hit.KnockbackOffset = TransformVector(effect.Knockback.offset, attacker.Direction);
        break;
    case KnockbackData::Type::TargetNextInSequence: {
        const Float2 offset = effect.Knockback.offset + Float2{0, source.HitKnockbackTarget.Value};
        hit.KnockbackOffset =
            attacker.Position + TransformVector(offset, attacker.Direction) - TargetOf(core, source).Position.Value;
        break;
    }
    }
    source.Paused.Ticks = effect.HitPause;
}

} // namespace ZUB
