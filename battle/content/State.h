#pragma once

#include "battle/content/ContentData.h"
#include "simulation/StateData.h"

#include <optional>
#include <vector>

namespace ZUB
{

class IAssetIdToSimulationIdMapper;

// Data that applies from this tick until the next entry's tick.
template <typename T>
struct TickDataPair
{
    int tick = 0;
    T data{};
};

// Entries are in ascending order of ticks. If a track is empty, its data has the default value at all ticks.
template <typename T>
using Track = std::vector<TickDataPair<T>>;

// What a state does, with one track for each aspect. For the simulation, all tracks are merged into keyframes.
struct StateTracks
{
    int superTimeDuration = 0;
    int staminaRechargeModifier = 0;
    Track<Float2> position; // movement per tick: sideways, forward
    Track<ZUB::Targeting> targeting;
    Track<ActionType> cancellableInto;
    Track<ZUB::HitImmunity> hitImmunity;
    Track<NextStateData> nextState;
    Track<std::optional<HitDefData>> hitDef;
    Track<std::vector<CreateProjectileData>> projectiles;
    Track<std::optional<BindTargetData>> bindTarget;
};

// A move. Each class is one kind of move, which turns a few authored fields into tracks.
class State : public ContentData
{
public:
    virtual StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& /*ids*/) const { return {}; }
};

// Combines a kind of move with the part that hits: a Strike or a Spawner.
template <typename Base, typename Part>
struct StateWith : Base, Part
{
    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override
    {
        auto tracks = Base::GenerateTracks(ids);
        Part::AddTracks(tracks, ids);
        return tracks;
    }

    void Read(Platform::JsonReader& json, const ContentLinks& content) override
    {
        Base::Read(json, content);
        Part::ReadFields(json, content);
    }

    void ProcessContentReferences(IContentReferenceProcessor& processor) const override
    {
        Part::ProcessReferences(processor);
    }
};

constexpr Targeting k_followTarget = Targeting::UpdateTracking | Targeting::TurnToTarget;

constexpr ActionType AllBut(ActionType type) { return static_cast<ActionType>(~static_cast<int>(type)); }

// Adds data that applies at one tick only. After that, the default applies.
template <typename T>
void AddForOneTick(Track<T>& track, int tick, T data)
{
    track.push_back({tick, std::move(data)});
    track.push_back({tick + 1, {}});
}

// Super armour up to and including a tick: the battler takes damage without flinching. 0 means no armour at all.
inline Track<HitImmunity> ArmorTrack(int untilTick, bool isGuarding = false)
{
    if (untilTick == 0)
        return {{0, {}}};
    return {{0, {.isGuarding = isGuarding, .isSuperArmor = true}}, {untilTick + 1, {}}};
}

} // namespace ZUB
