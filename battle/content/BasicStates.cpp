#include "battle/content/BasicStates.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/SimulationIds.h"

namespace ZUB
{

StateTracks IdleState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .targeting = {{0, Targeting::UpdateTracking}},
        .cancellableInto = {{0, AllBut(ActionType::Idle)}},
    };
}

StateTracks IntroState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    return {.nextState = {{0, {}}, {duration, {ids.GetIndexOf<State>(idleState)}}}};
}

void IntroState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("duration", duration, k_duration);
    json.Required("idleState", idleState, content);
}

void IntroState::ProcessContentReferences(IContentReferenceProcessor& processor) const { processor.Process(idleState); }

StateTracks GuardState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .staminaRechargeModifier = -2,
        .targeting = {{0, k_followTarget}},
        .cancellableInto = {{0, AllBut(ActionType::Guard)}},
        .hitImmunity = {{0, {.isGuarding = true}}},
    };
}

StateTracks DodgeState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .position = MovementTrack(offsetKeyframes),
        .targeting = {{0, Targeting::EscapeTracking | k_followTarget}, {escapeTrackingDuration + 1, k_followTarget}},
        .cancellableInto = {{0, ActionType::None}, {duration, ActionType::All}},
    };
}

void DodgeState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("escapeTrackingDuration", escapeTrackingDuration, k_ticks);
    json.Field("duration", duration, k_duration);
    json.Field("offsetKeyframes", offsetKeyframes, ReadOffsetKeyframes);
}

StateTracks SpotDodgeState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .targeting = {{0, k_followTarget}, {2, Targeting::UpdateTracking}},
        .cancellableInto = {{0, ActionType::None}, {duration, ActionType::All}},
        .hitImmunity = {{0, {}}, {dodgeStart, {.isImmune = true}}, {dodgeEnd, {}}},
    };
}

void SpotDodgeState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("dodgeStart", dodgeStart, k_ticks);
    json.Field("dodgeEnd", dodgeEnd, k_ticks);
    ExpectOrder(json, "dodgeStart", dodgeStart, "dodgeEnd", dodgeEnd);
    json.Field("duration", duration, k_duration);
}

} // namespace ZUB
