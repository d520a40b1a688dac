#pragma once

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/ProjectileState.h"
#include "battle/content/SimulationIds.h"
#include "battle/content/State.h"
#include "simulation/Trigonometry.h"

namespace ZUB
{

// The part of a move that fires projectiles: one straight ahead and, in a FanSpawner, others at angles to it.
template <typename Projectile>
struct Spawner
{
    int mainProjectileTick = 20;
    ZUB::OffsetReference offsetReference = ZUB::OffsetReference::Self; // the battler that `offset` is relative to
    Float2 offset;
    const Projectile* projectileState = nullptr;
    std::vector<float> extraProjectilesAngles; // in degrees, to the right; only used by FanSpawner

    void ReadFields(Platform::JsonReader& json, const ContentLinks& content)
    {
        constexpr Platform::EnumName<ZUB::OffsetReference> k_references[] = {
            {"Self", ZUB::OffsetReference::Self}, {"Target", ZUB::OffsetReference::Target}};
        json.Field("mainProjectileTick", mainProjectileTick, k_ticks);
        json.Field("offsetReference", offsetReference, k_references);
        json.Field("offset", offset);
        json.Required("projectileState", projectileState, content);
    }

    void AddTracks(StateTracks& tracks, const IAssetIdToSimulationIdMapper& ids) const
    {
        const int state = ids.GetIndexOf<ProjectileState>(projectileState);
        std::vector<CreateProjectileData> projectiles{{0, state, offsetReference, offset, {0, 1}}};
        for (const float angle : extraProjectilesAngles)
            projectiles.push_back(
                {static_cast<int>(projectiles.size()),
                 state,
                 offsetReference,
                 offset,
                 {SineOfDegrees(angle), CosineOfDegrees(angle)}});
        tracks.projectiles = {{0, {}}};
        AddForOneTick(tracks.projectiles, mainProjectileTick, std::move(projectiles));
    }

    void ProcessReferences(IContentReferenceProcessor& processor) const { processor.Process(projectileState); }
};

template <typename Projectile>
struct FanSpawner : Spawner<Projectile>
{
    void ReadFields(Platform::JsonReader& json, const ContentLinks& content)
    {
        Spawner<Projectile>::ReadFields(json, content);
        json.Field("extraProjectilesAngles", this->extraProjectilesAngles, Platform::Between{-180.0F, 180.0F});
    }
};

} // namespace ZUB
