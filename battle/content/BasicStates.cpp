#include "battle/content/BasicStates.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/SimulationIds.h"

namespace ZUB
{

StateTracks IdleState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .Targeting = {{0, Targeting::UpdateTracking}},
        .CancellableInto = {{0, AllBut(ActionType::Idle)}},
    };
}

StateTracks IntroState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    return {.NextState = {{0, {}}, {duration, {ids.GetIndexOf<State>(idleState)}}}};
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
        .StaminaRechargeModifier = -2,
        .Targeting = {{0, k_followTarget}},
        .CancellableInto = {{0, AllBut(ActionType::Guard)}},
        .HitImmunity = {{0, {.isGuarding = true}}},
    };
}

StateTracks DodgeState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .Position = MovementTrack(offsetKeyframes),
        .Targeting = {{0, Targeting::EscapeTracking | k_followTarget}, {escapeTrackingDuration + 1, k_followTarget}},
        .CancellableInto = {{0, ActionType::None}, {duration, ActionType::All}},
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
        .Targeting = {{0, k_followTarget}, {2, Targeting::UpdateTracking}},
        .CancellableInto = {{0, ActionType::None}, {duration, ActionType::All}},
        .HitImmunity = {{0, {}}, {dodgeStart, {.isImmune = true}}, {dodgeEnd, {}}},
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
