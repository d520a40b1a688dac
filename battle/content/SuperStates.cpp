#include "battle/content/SuperStates.h"

namespace ZUB
{

StateTracks BaseActivationState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .superTimeDuration = superTimeDuration,
        .staminaRechargeModifier = -1,
        .position = MovementTrack(offsetKeyframes),
        .targeting = {{0, Targeting::TurnToTarget}},
        .cancellableInto = {{0, ActionType::None}, {duration, ActionType::All}},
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
    tracks.hitImmunity = ArmorTrack(superArmorUntilTick);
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
        .superTimeDuration = duration,
        .staminaRechargeModifier = -1,
        .position = MovementTrack(offsetKeyframes),
        .targeting = {{0, k_followTarget}},
        .nextState = {{0, {}}, {duration, {ids.GetIndexOf<State>(nextState)}}},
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
        .staminaRechargeModifier = -1,
        .position = MovementTrack(offsetKeyframes),
        .targeting = {{0, Targeting::TurnToTarget}},
        .cancellableInto = {{0, ActionType::None}, {duration, ActionType::All}},
    };
}

void BaseTriggerState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("duration", duration, k_duration);
    json.Field("offsetKeyframes", offsetKeyframes, ReadOffsetKeyframes);
}

} // namespace ZUB
