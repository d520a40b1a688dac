#include "battle/content/AuthoredHits.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/HitDefParts.h"
#include "battle/content/SimulationIds.h"

namespace ZUB
{
namespace
{

KnockbackData Pushback(const HitDefLevel& level, float pushback)
{
    return {KnockbackData::Type::Parallel, {0, level.pushbackFactor * pushback}};
}

// The effects of a normal hit. Trigger hits use them too, with a few changes.
template <typename Hit>
HitBoxEffect
ComposeNormalHit(const Hit& hit, bool knocksDown, int damageDivisor, const IAssetIdToSimulationIdMapper& ids)
{
    const auto& type = *hit.hitEffectType;
    const auto& level = *hit.hitEffectLevel;
    const auto compose = [&](const auto& reaction, const HitDefLevel::Data& strength,
                             const HitSimulationData* hitData) {
        return HitBoxEffect::Data{
            .isKillingDamage = true,
            .priority = strength.priority,
            .damage = strength.damage / damageDivisor,
            .hitPause = strength.pause,
            .hitStun = strength.stun,
            .knockback = Pushback(level, reaction.pushback),
            .hitId = ids.GetIndexOf<HitSimulationData>(hitData),
            .hitReactionSetId = ids.GetIndexOf<HitReactionSet>(reaction.hitReactionSet),
        };
    };
    const auto& down = type.onKnockDown;
    return {
        .effectOnHit = compose(knocksDown ? down : type.onHit, level.onHit, hit.hitEffectImpact->onHit),
        .effectOnJuggle = compose(down, level.onHit, hit.hitEffectImpact->onHit),
        .effectOnBlock = compose(type.onBlock, level.onBlock, hit.hitEffectImpact->onBlock),
        .overrideOnKo = {Pushback(level, down.pushback), ids.GetIndexOf<HitReactionSet>(down.hitReactionSet)},
    };
}

} // namespace

HitBoxEffect ComposeHit(const NormalHitDefData& hit, const IAssetIdToSimulationIdMapper& ids)
{
    auto effect = ComposeNormalHit(hit, hit.forceKD, hit.isMoveHit ? 2 : 1, ids);
    if (hit.hitStunOverride)
        effect.effectOnHit.hitPause = effect.effectOnJuggle.hitPause = *hit.hitStunOverride;
    if (hit.isUnblockable)
        effect.effectOnBlock = effect.effectOnHit;
    return effect;
}

HitBoxEffect ComposeHit(const TriggerHitDefData& hit, const IAssetIdToSimulationIdMapper& ids)
{
    auto effect = ComposeNormalHit(hit, false, 1, ids);
    for (auto* landed : {&effect.effectOnHit, &effect.effectOnJuggle})
    {
        landed->isCinematicSequenceStarter = true;
        landed->priority = k_triggerOnHitPriority;
        landed->damage = 0;
        landed->hitPause = 0;
    }
    effect.effectOnBlock.priority = 0;
    effect.effectOnBlock.hitPause = 0;
    if (hit.isUnblockable)
        effect.effectOnBlock = effect.effectOnHit;
    return effect;
}

HitBoxEffect ComposeHit(const CinematicHitDefData& hit, const IAssetIdToSimulationIdMapper& ids)
{
    const auto& reaction = hit.hitEffectType->onHit;
    const auto& level = *hit.hitEffectLevel;
    HitBoxEffect effect;
    effect.effectOnHit = {
        .priority = level.onHit.priority,
        .damage = level.onHit.damage,
        .hitPause = hit.hitStunOverride.value_or(level.onHit.pause),
        .hitStun = level.onHit.stun,
        .knockback = Pushback(level, reaction.pushback),
        .hitId = ids.GetIndexOf<HitSimulationData>(hit.hitEffectImpact->onHit),
        .hitReactionSetId = ids.GetIndexOf<HitReactionSet>(reaction.hitReactionSet),
    };
    if (hit.knockbackOverride)
        effect.effectOnHit.knockback.offset = {0, *hit.knockbackOverride};
    return effect;
}

void Read(Platform::JsonReader& json, AuthoringHitBox& hitBox)
{
    json.Field("offset", hitBox.offset);
    json.Field("angle", hitBox.angle, Platform::Between{0.0F, 180.0F});
    json.Field("size", hitBox.size, k_distance);
}

template <typename Type>
void BaseHitDefData<Type>::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Required("hitEffectType", hitEffectType, content);
    json.Required("hitEffectLevel", hitEffectLevel, content);
    json.Required("hitEffectImpact", hitEffectImpact, content);
}

template <typename Type>
void BaseHitDefData<Type>::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    hitEffectType->ProcessContentReferences(processor);
    hitEffectImpact->ProcessContentReferences(processor);
}

template struct BaseHitDefData<NormalHitDefType>;
template struct BaseHitDefData<CinematicHitDefType>;

void NormalHitDefData::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    BaseHitDefData::Read(json, content);
    json.Field("isUnblockable", isUnblockable);
    json.Field("forceKD", forceKD);
    json.Field("isMoveHit", isMoveHit);
    json.Field("hitStunOverride", hitStunOverride, k_ticks);
}

void TriggerHitDefData::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    BaseHitDefData::Read(json, content);
    json.Field("isUnblockable", isUnblockable);
}

void CinematicHitDefData::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    BaseHitDefData::Read(json, content);
    json.Field("hitStunOverride", hitStunOverride, k_ticks);
    json.Field("knockbackOverride", knockbackOverride, k_distance);
}

} // namespace ZUB
