#include "battle/content/SuperStates.h"

namespace ZUB
{

StateTracks BaseActivationState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .SuperTimeDuration = superTimeDuration,
        .StaminaRechargeModifier = -1,
        .Position = MovementTrack(offsetKeyframes),
        .Targeting = {{0, Targeting::TurnToTarget}},
        .CancellableInto = {{0, ActionType::None}, {duration, ActionType::All}},
    };
}

void BaseActivationState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("duration", duration, k_duration);
    json.Field("superTimeDuration", superTimeDuration, k_ticks);
    json.Field("offsetKeyframes", offsetKeyframes, ReadOffsetKeyframes);
}

StateTracks SuperStrikeState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    auto tracks = StateWith::GenerateTracks(ids);
    tracks.HitImmunity = ArmorTrack(superArmorUntilTick);
    return tracks;
}

void SuperStrikeState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    StateWith::Read(json, content);
    json.Field("superArmorUntilTick", superArmorUntilTick, k_ticks);
}

StateTracks SuperStartupState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    return {
        .SuperTimeDuration = duration,
        .StaminaRechargeModifier = -1,
        .Position = MovementTrack(offsetKeyframes),
        .Targeting = {{0, k_followTarget}},
        .NextState = {{0, {}}, {duration, {ids.GetIndexOf<State>(nextState)}}},
    };
}

void SuperStartupState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("duration", duration, k_duration);
    json.Field("offsetKeyframes", offsetKeyframes, ReadOffsetKeyframes);
    json.Required("nextState", nextState, content);
}

void SuperStartupState::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(nextState);
}

StateTracks BaseTriggerState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .StaminaRechargeModifier = -1,
        .Position = MovementTrack(offsetKeyframes),
        .Targeting = {{0, Targeting::TurnToTarget}},
        .CancellableInto = {{0, ActionType::None}, {duration, ActionType::All}},
    };
}

void BaseTriggerState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("duration", duration, k_duration);
    json.Field("offsetKeyframes", offsetKeyframes, ReadOffsetKeyframes);
}

} // namespace ZUB
