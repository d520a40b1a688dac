#include "battle/content/AttackStates.h"

namespace ZUB
{

StateTracks AttackState::GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const
{
    return {
        .position = MovementTrack(offsetKeyframes),
        .targeting = {{0, _targeting}},
        .cancellableInto = {{0, ActionType::None}, {cancellableFromTick, _follows}, {duration, ActionType::All}},
    };
}

void AttackState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("duration", duration, k_duration);
    json.Field("cancellableFromTick", cancellableFromTick, k_ticks);
    ExpectOrder(json, "cancellableFromTick", cancellableFromTick, "duration", duration);
    json.Field("offsetKeyframes", offsetKeyframes, ReadOffsetKeyframes);
}

StateTracks SpecialStrikeState::GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const
{
    auto tracks = StateWith::GenerateTracks(ids);
    tracks.hitImmunity = ArmorTrack(superArmorUntilTick, isGuarding);
    return tracks;
}

void SpecialStrikeState::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    StateWith::Read(json, content);
    json.Field("superArmorUntilTick", superArmorUntilTick, k_ticks);
    json.Field("isGuarding", isGuarding);
}

} // namespace ZUB
