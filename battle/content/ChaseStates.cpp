#include "battle/content/ChaseStates.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/SimulationIds.h"

namespace ZUB
{

StateTracks BaseChaseState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    StateTracks tracks{
        .position = {{0, {}}, {movementStartTick, {0, movementPerTick}}},
        .targeting = {{0, k_followTarget}},
        .cancellableInto = {{0, ActionType::None}},
        .nextState = {{0, {}}, {minDuration, {ids.GetIndexOf<State>(nextState), distance}}},
    };
    if (_cancellableInto != ActionType::None)
        tracks.cancellableInto.push_back({minDuration, _cancellableInto});
    return tracks;
}

void BaseChaseState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("minDuration", minDuration, k_duration);
    json.Field("movementStartTick", movementStartTick, k_ticks);
    json.Field("movementPerTick", movementPerTick, k_speed);
    json.Field("distance", distance, k_distance);
    json.Required("nextState", nextState, content);
}

void BaseChaseState::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(nextState);
}

StateTracks SuperChaseState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    auto tracks = BaseChaseState::GenerateTracks(ids);
    tracks.staminaRechargeModifier = -1;
    return tracks;
}

} // namespace ZUB
