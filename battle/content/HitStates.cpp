#include "battle/content/HitStates.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/SimulationIds.h"

namespace ZUB
{

StateTracks HitState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {.cancellableInto = {{0, ActionType::None}, {duration, ActionType::All}}};
}

void HitState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("duration", duration, k_duration);
}

StateTracks GetUpState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .cancellableInto =
            {{0, ActionType::None}, {immunityDuration, AllBut(ActionType::Idle)}, {duration, ActionType::All}},
        .hitImmunity = {{0, {.isImmune = true}}, {immunityDuration + 1, {}}},
    };
}

void GetUpState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    HitState::Read(json, content);
    json.Field("immunityDuration", immunityDuration, k_ticks);
    ExpectOrder(json, "immunityDuration", immunityDuration, "duration", duration);
}

StateTracks KnockdownState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    return {
        .cancellableInto = {{0, ActionType::None}},
        .hitImmunity = {{0, {.isJuggling = true}}, {juggleDuration + 1, {.isImmune = true}}},
        .nextState = {{0, {}}, {duration, {ids.GetIndexOf<State>(getUpState)}}},
    };
}

void KnockdownState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    HitState::Read(json, content);
    json.Required("getUpState", getUpState, content);
    json.Field("juggleDuration", juggleDuration, k_ticks);
}

void KnockdownState::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(getUpState);
}

StateTracks VariableStunHitState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .cancellableInto = {{0, ActionType::All}},
        .hitImmunity = {{0, {.isGuarding = isBlock}}},
    };
}

void VariableStunHitState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("isBlock", isBlock);
}

StateTracks CinematicHitState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    return {.nextState = {{0, {}}, {duration, {ids.GetIndexOf<State>(cinematicStunState)}}}};
}

void CinematicHitState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("duration", duration, k_duration);
    json.Required("cinematicStunState", cinematicStunState, content);
}

void CinematicHitState::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(cinematicStunState);
}

} // namespace ZUB
