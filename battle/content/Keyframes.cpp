#include "battle/content/Keyframes.h"

#include "battle/content/ProjectileState.h"

#include <set>

namespace ZUB
{
namespace
{

// Reads a track at increasing ticks. The first entry also applies to all ticks before its own.
template <typename T>
class TrackCursor
{
public:
    TrackCursor(const Track<T>& track, std::set<int>& ticks) : _track(track)
    {
        for (const auto& entry : track)
            ticks.insert(entry.tick);
    }

    T At(int tick)
    {
        if (_track.empty())
            return {};
        while (_index + 1 < _track.size() && _track[_index + 1].tick <= tick)
            ++_index;
        return _track[_index].data;
    }

private:
    const Track<T>& _track;
    std::size_t _index = 0;
};

} // namespace

StateData CreateStateData(const State& state, const IAssetIdToSimulationIdMapper& ids)
{
    const auto tracks = state.GenerateTracks(ids);
    std::set<int> ticks{0};
    TrackCursor position(tracks.position, ticks);
    TrackCursor targeting(tracks.targeting, ticks);
    TrackCursor cancellableInto(tracks.cancellableInto, ticks);
    TrackCursor hitImmunity(tracks.hitImmunity, ticks);
    TrackCursor nextState(tracks.nextState, ticks);
    TrackCursor hitDef(tracks.hitDef, ticks);
    TrackCursor projectiles(tracks.projectiles, ticks);
    TrackCursor bindTarget(tracks.bindTarget, ticks);

    StateData data{tracks.superTimeDuration, tracks.staminaRechargeModifier, {}};
    for (const int tick : ticks)
        data.keyframes.push_back({
            .tick = tick,
            .position = position.At(tick),
            .targeting = targeting.At(tick),
            .cancellableInto = {cancellableInto.At(tick)},
            .hitImmunity = hitImmunity.At(tick),
            .nextState = nextState.At(tick),
            .hitDef = hitDef.At(tick),
            .projectiles = projectiles.At(tick),
            .bindTarget = bindTarget.At(tick),
        });
    return data;
}

ProjectileStateData CreateProjectileStateData(const ProjectileState& state, const IAssetIdToSimulationIdMapper& ids)
{
    const auto positionTrack = state.PositionTrack();
    const auto hitTrack = state.HitTrack(ids);
    std::set<int> ticks{0};
    TrackCursor position(positionTrack, ticks);
    TrackCursor hitDef(hitTrack, ticks);

    ProjectileStateData data{state.duration, {}};
    for (const int tick : ticks)
        data.keyframes.push_back({tick, position.At(tick), hitDef.At(tick)});
    return data;
}

} // namespace ZUB
