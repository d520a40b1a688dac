#pragma once

#include "battle/content/ContentData.h"
#include "simulation/StateData.h"

#include <optional>
#include <vector>

namespace ZUB
{

class IAssetIdToSimulationIdMapper;

// Data from a tick on, until the next entry's tick.
template <typename T>
struct TickDataPair
{
    int tick = 0;
    T data{};
};

// In ascending order. An empty track says nothing: its data keeps the default all the time.
template <typename T>
using Track = std::vector<TickDataPair<T>>;

// What a state does, aspect by aspect. The simulation gets it as keyframes that hold all aspects at once.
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

// A kind of move that is made of another kind and a part of its own: a Strike or a Spawner.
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

// Data at one tick only.
template <typename T>
void AddForOneTick(Track<T>& track, int tick, T data)
{
    track.push_back({tick, std::move(data)});
    track.push_back({tick + 1, {}});
}

// Takes damage without flinching up to and including the tick; 0 for no armour at all.
inline Track<HitImmunity> ArmorTrack(int untilTick, bool isGuarding = false)
{
    if (untilTick == 0)
        return {{0, {}}};
    return {{0, {.isGuarding = isGuarding, .isSuperArmor = true}}, {untilTick + 1, {}}};
}

} // namespace ZUB
