#include "battle/content/MoveDamage.h"

#include "battle/content/ProjectileState.h"
#include "battle/content/SimulationIds.h"
#include "battle/content/State.h"

#include <set>

namespace ZUB
{
namespace
{

// Visits a state and everything that it references, and counts the hits that the simulation would get.
class Counter final : IAssetIdToSimulationIdMapper, IContentReferenceProcessor
{
public:
    void Process(const State* state) override
    {
        if (!_visited.insert(state).second)
            return; // states may follow each other in a circle
        const StateTracks tracks = state->GenerateTracks(*this);
        for (const auto& [tick, hit] : tracks.hitDef)
            if (hit)
                Add(hit->hitBoxEffect, 1);
        _projectiles = 0;
        for (const auto& [tick, projectiles] : tracks.projectiles)
            _projectiles += static_cast<int>(projectiles.size());
        state->ProcessContentReferences(*this);
    }

    MoveDamage total;

private:
    void Process(const ProjectileState* projectile) override { Add(projectile->Effect(*this), _projectiles); }
    void Process(const HitReactionSet* /*hitReactionSet*/) override {}
    void Process(const HitSimulationData* /*hit*/) override {}
    void Process(const StanceSimulationData* /*stance*/) override {}
    int IndexOf(Platform::TypeId /*type*/, std::string_view /*assetId*/) const override { return -1; }

    void Add(const HitBoxEffect& hit, int times)
    {
        total.damage += times * hit.effectOnHit.damage;
        total.hits += times;
    }

    std::set<const State*> _visited;
    int _projectiles = 0; // how many projectiles the current state spawns
};

} // namespace

MoveDamage MoveDamage::Of(const State& state)
{
    Counter counter;
    counter.Process(&state);
    return counter.total;
}

} // namespace ZUB
