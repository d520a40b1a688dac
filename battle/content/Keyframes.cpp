#include "battle/content/Keyframes.h"

#include "battle/content/ProjectileState.h"

#include <set>

namespace ZUB
{
namespace
{

// Walks a track along with the keyframes. Its first entry also holds for all ticks before its own.
template <typename T>
class TrackCursor
{
public:
    TrackCursor(const Track<T>& track, std::set<int>& ticks) : _track(track)
    {
        for (const auto& entry : track)
            ticks.insert(entry.Tick);
    }

    T At(int tick)
    {
        if (_track.empty())
            return {};
        while (_index + 1 < _track.size() && _track[_index + 1].Tick <= tick)
            ++_index;
        return _track[_index].Data;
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
    TrackCursor position(tracks.Position, ticks);
    TrackCursor targeting(tracks.Targeting, ticks);
    TrackCursor cancellableInto(tracks.CancellableInto, ticks);
    TrackCursor hitImmunity(tracks.HitImmunity, ticks);
    TrackCursor nextState(tracks.NextState, ticks);
    TrackCursor hitDef(tracks.HitDef, ticks);
    TrackCursor projectiles(tracks.Projectiles, ticks);
    TrackCursor bindTarget(tracks.BindTarget, ticks);

    StateData data{tracks.SuperTimeDuration, tracks.StaminaRechargeModifier, {}};
    for (const int tick : ticks)
        data.Keyframes.push_back({
            .Tick = tick,
            .Position = position.At(tick),
            .Targeting = targeting.At(tick),
            .CancellableInto = {cancellableInto.At(tick)},
            .HitImmunity = hitImmunity.At(tick),
            .NextState = nextState.At(tick),
            .HitDef = hitDef.At(tick),
            .Projectiles = projectiles.At(tick),
            .BindTarget = bindTarget.At(tick),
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
        data.Keyframes.push_back({tick, position.At(tick), hitDef.At(tick)});
    return data;
}

} // namespace ZUB
