#include "battle/content/ChaseStates.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/SimulationIds.h"

namespace ZUB
{

StateTracks BaseChaseState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    StateTracks tracks{
        .Position = {{0, {}}, {movementStartTick, {0, movementPerTick}}},
        .Targeting = {{0, k_followTarget}},
        .CancellableInto = {{0, ActionType::None}},
        .NextState = {{0, {}}, {minDuration, {ids.GetIndexOf<State>(nextState), distance}}},
    };
    if (_cancellableInto != ActionType::None)
        tracks.CancellableInto.push_back({minDuration, _cancellableInto});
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
    tracks.StaminaRechargeModifier = -1;
    return tracks;
}

} // namespace ZUB
