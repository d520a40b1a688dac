#include "battle/content/CinematicStates.h"

namespace ZUB
{

StateTracks BaseCinematicState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .SuperTimeDuration = duration,
        .StaminaRechargeModifier = -1,
        .Position = MovementTrack(offsetKeyframes),
        .Targeting = {{0, Targeting::TurnToTarget}, {2, Targeting::None}},
        .CancellableInto = {{0, ActionType::None}, {duration, ActionType::Cinematic}},
    };
}

void BaseCinematicState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("duration", duration, k_duration);
    json.Field("offsetKeyframes", offsetKeyframes, ReadOffsetKeyframes);
}

StateTracks CinematicLinkerState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    auto tracks = StateWith::GenerateTracks(ids);

    // The blow carries the target along for the rest of the attacker's own way.
    const auto end = OffsetAt(offsetKeyframes, duration);
    const auto hit = OffsetAt(offsetKeyframes, mainHitTick);
    auto& mainHit = tracks.HitDef.end()[-2].Data;
    mainHit->HitBoxEffect.EffectOnHit.Knockback = {
        KnockbackData::Type::TargetNextInSequence, {end.x - hit.x, end.y - hit.y}};

    if (forcedDistance > 0)
    {
        tracks.BindTarget = {{0, {}}};
        AddForOneTick<std::optional<BindTargetData>>(tracks.BindTarget, 1, BindTargetData{{0, forcedDistance}});
    }
    return tracks;
}

void CinematicLinkerState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    StateWith::Read(json, content);
    json.Field("forcedDistance", forcedDistance, k_distance);
}

StateTracks CinematicFinisherState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    auto tracks = StateWith::GenerateTracks(ids);
    tracks.SuperTimeDuration = superTimeDuration;
    tracks.CancellableInto.back().Data = ActionType::All;
    return tracks;
}

void CinematicFinisherState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    StateWith::Read(json, content);
    json.Field("superTimeDuration", superTimeDuration, k_ticks);
}

} // namespace ZUB
