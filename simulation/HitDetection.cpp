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
    int ownerId;
    int instanceId;
    int level;
    ZUB::CommandType commandType;
    Float2 position;
    Float2 direction;
};

Attacker AsAttacker(int id, const BattlerCoreState& battler)
{
    const auto& state = battler.state;
    return {
        id,
        state.stateId * 1000 + id,
        state.level,
        battler.statistics.lastCommandType,
        battler.position.value,
        battler.direction.value};
}

Hit CreateHit(
    const CoreState& core, const Attacker& attacker, const HitBoxEffect::Data& effect, const HitBoxEffect::KOData& onKO)
{
    Hit hit;
    hit.direction = attacker.direction;
    hit.damage = LevelScaling::Calculate(effect.damage, attacker.level);
    hit.isKillingDamage = effect.isKillingDamage;
    hit.priority = effect.priority;
    hit.hitPause = effect.hitPause;
    hit.hitStun = effect.hitStun;
    hit.ownerId = attacker.ownerId;
    hit.targetId = core.battlers[attacker.ownerId].targeter.target;
    hit.instanceId = effect.hitId * 10 + core.globalBattleState.globalTick * 100000 + attacker.instanceId;
    hit.hitId = effect.hitId;
    hit.hitReactionSetId = effect.hitReactionSetId;
    hit.koHitReactionSetId = onKO.hitReactionSetId;
    hit.koKnockbackOffset = TransformVector(onKO.knockback.offset, attacker.direction);
    return hit;
}

void CountHit(CommandType commandType, Statistics& owner, Statistics& target, bool isBlocked)
{
    switch (commandType)
    {
    case CommandType::Super:
        ++owner.superHit;
        break;
    case CommandType::Normal:
        ++owner.mainNormalHit;
        target.blockedHit += isBlocked;
        break;
    case CommandType::Movement:
        ++owner.movementHit;
        break;
    case CommandType::None:
    case CommandType::Special:
        break;
    }
}

const HitBoxEffect::Data& ChooseEffect(const HitBoxEffect& effect, const HitImmunity& immunity)
{
    if (immunity.isGuarding)
        return effect.effectOnBlock;
    return immunity.isJuggling ? effect.effectOnJuggle : effect.effectOnHit;
}

// Checked before anything else is computed, because nearly every hitbox misses.
bool Reaches(const HitBox& hitBox, Float2 position, Float2 direction, Float2 target)
{
    return BattlerHitDetection::CheckHitBoxHit(
        hitBox, direction, target - (position + TransformVector(hitBox.offset, direction)));
}

const HitBoxEffect::Data&
Land(const Attacker& attacker, const HitDefData& hitDef, CoreState& core, const HitImmunity& immunity, TempState& temp)
{
    const HitBoxEffect::Data& effect = ChooseEffect(hitDef.hitBoxEffect, immunity);
    Hit& hit = temp.hits.emplace_back(CreateHit(core, attacker, effect, hitDef.hitBoxEffect.overrideOnKo));
    if (immunity.isSuperArmor && !effect.isCinematicSequenceStarter)
        hit.hitReactionSetId = -1;
    else
        hit.knockbackOffset = TransformVector(effect.knockback.offset, attacker.direction);

    if (effect.isCinematicSequenceStarter)
        temp.superStartRequests.push_back(attacker.ownerId);
    if (!hitDef.isSecondaryHit)
        CountHit(
            attacker.commandType, core.battlers[hit.ownerId].statistics, core.battlers[hit.targetId].statistics,
            immunity.isGuarding);
    return effect;
}

// A battler or projectile in hit pause ends the detection: all that come after it hit nobody in this tick.
bool EndsDetection(int partialTick) { return partialTick != 0; }

} // namespace

void BattlerHitDetection::Update(
    CoreState& core, const CurrentKeyframes& keyframes, const ProjectileStateDatabase& projectileStates,
    TempState& temp)
{
    for (int id = 0; id < 2; ++id)
    {
        BattlerCoreState& battler = core.battlers[id];
        if (EndsDetection(battler.state.partialTick))
            return;
        if (!keyframes[id]->hitDef)
            continue;

        const HitDefData& hitDef = *keyframes[id]->hitDef;
        const BattlerCoreState& target = TargetOf(core, battler);
        const HitImmunity& immunity = keyframes[battler.targeter.target]->hitImmunity;
        if (immunity.isImmune ||
            !Reaches(hitDef.hitBox, battler.position.value, battler.direction.value, target.position.value))
            continue;

        const HitBoxEffect::Data& effect = Land(AsAttacker(id, battler), hitDef, core, immunity, temp);
        temp.hitPriorities[id] = effect.priority;
        battler.paused.ticks = effect.hitPause;
        battler.targeter.lockedVersion = target.targetable.version;
    }

    for (ProjectileCoreState& projectile : core.projectiles)
    {
        if (EndsDetection(projectile.projectileState.partialTick))
            return;
        const ProjectileStateKeyframe& keyframe = CurrentKeyframe(projectileStates, projectile);
        if (!keyframe.hitDef)
            continue;

        const auto& [ownerId, instanceId, commandType] = projectile.projectile;
        const int targetId = core.battlers[ownerId].targeter.target;
        const HitImmunity& immunity = keyframes[targetId]->hitImmunity;
        const Float2 position = projectile.position.value;
        const Float2 direction = projectile.direction.value;
        if (immunity.isImmune ||
            !Reaches(keyframe.hitDef->hitBox, position, direction, core.battlers[targetId].position.value))
            continue;

        auto& state = projectile.projectileState;
        const Attacker attacker{
            ownerId, state.projectileStateId * 1000 + instanceId, state.level, commandType, position, direction};
        projectile.paused.ticks = Land(attacker, *keyframe.hitDef, core, immunity, temp).hitPause;
        state.hitContact = true;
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
    BattlerCoreState& source = core.battlers[sourceId];
    if (source.state.partialTick != 0 || !keyframe.hitDef)
        return;

    const Attacker attacker = AsAttacker(sourceId, source);
    const HitBoxEffect& effects = keyframe.hitDef->hitBoxEffect;
    const HitBoxEffect::Data& effect = effects.effectOnHit;
    Hit& hit = temp.hits.emplace_back(CreateHit(core, attacker, effect, effects.overrideOnKo));

    switch (effect.knockback.type)
    {
    case KnockbackData::Type::None:
        break;
    case KnockbackData::Type::Parallel:
        hit.knockbackOffset = TransformVector(effect.knockback.offset, attacker.direction);
        break;
    case KnockbackData::Type::TargetNextInSequence: {
        const Float2 offset = effect.knockback.offset + Float2{0, source.hitKnockbackTarget.value};
        hit.knockbackOffset =
            attacker.position + TransformVector(offset, attacker.direction) - TargetOf(core, source).position.value;
        break;
    }
    }
    source.paused.ticks = effect.hitPause;
}

} // namespace ZUB
