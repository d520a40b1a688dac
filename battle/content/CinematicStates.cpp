#include "battle/content/CinematicStates.h"

namespace ZUB
{

StateTracks BaseCinematicState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .superTimeDuration = duration,
        .staminaRechargeModifier = -1,
        .position = MovementTrack(offsetKeyframes),
        .targeting = {{0, Targeting::TurnToTarget}, {2, Targeting::None}},
        .cancellableInto = {{0, ActionType::None}, {duration, ActionType::Cinematic}},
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

    // The hit pushes the target by the distance that the attacker still moves after the hit.
    const auto end = OffsetAt(offsetKeyframes, duration);
    const auto hit = OffsetAt(offsetKeyframes, mainHitTick);
    auto& mainHit = tracks.hitDef.end()[-2].data;
    mainHit->hitBoxEffect.effectOnHit.knockback = {
        KnockbackData::Type::TargetNextInSequence, {end.x - hit.x, end.y - hit.y}};

    if (forcedDistance > 0)
    {
        tracks.bindTarget = {{0, {}}};
        AddForOneTick<std::optional<BindTargetData>>(tracks.bindTarget, 1, BindTargetData{{0, forcedDistance}});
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
    tracks.superTimeDuration = superTimeDuration;
    tracks.cancellableInto.back().data = ActionType::All;
    return tracks;
}

void CinematicFinisherState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    StateWith::Read(json, content);
    json.Field("superTimeDuration", superTimeDuration, k_ticks);
}

} // namespace ZUB
