#pragma once

#include "platform/effects/ParticleSystem.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// Particles that run on battle time. They are deterministic, so a rollback simulates the same ones again.
class ParticleSystemEntityViewElement final : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    // Call this before the first tick.
    void SetParticleSystems(std::vector<std::shared_ptr<const Platform::ParticleRecipe>> recipes);
    const std::vector<Platform::ParticleSystem>& ParticleSystems() const { return _particleSystems; }

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    // Stops emitting. Existing particles live to their end.
    void ReleaseControl() override;
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Simulate();
    bool HasParticles() const;

    std::vector<Platform::ParticleSystem> _particleSystems;
    TickTime _time;
    bool _isFadingOut = false;

    TickTime _snapshotTime;
    bool _snapshotIsFadingOut = false;
    std::vector<Platform::ParticleState> _snapshotStates;
};

} // namespace ZUB
