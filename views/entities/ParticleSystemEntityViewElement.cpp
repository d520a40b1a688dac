#include "views/entities/ParticleSystemEntityViewElement.h"

#include "views/entities/EffectsRenderer.h"
#include "views/entities/EntitySeed.h"
#include "views/entities/TickCallbackRegister.h"

#include <algorithm>

namespace ZUB
{

void ParticleSystemEntityViewElement::OnEnable() { VisibleEffects::Current().particles.push_back(this); }
void ParticleSystemEntityViewElement::OnDisable() { std::erase(VisibleEffects::Current().particles, this); }

void ParticleSystemEntityViewElement::SetParticleSystems(
    std::vector<std::shared_ptr<const Platform::ParticleRecipe>> recipes)
{
    _particleSystems.clear();
    for (auto& recipe : recipes)
        _particleSystems.emplace_back(std::move(recipe));
    _snapshotStates.assign(_particleSystems.size(), {});
}

bool ParticleSystemEntityViewElement::Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister)
{
    const bool isAlive = EntityViewElementBase::Tick(tickInfo, tickCallbackRegister);
    for (std::size_t i = 0; i < _particleSystems.size(); ++i)
        if (_particleSystems[i].State().time < 0) // the system begins on this tick, perhaps again after a rollback
            _particleSystems[i].SetSeed(EntitySeed(Object()) + static_cast<std::uint32_t>(i));

    // New particles start at the emitter. Its pose is only final at the end of the tick, so Simulate runs then. While
    // the system fades out, it emits nothing and needn't wait.
    if (_isFadingOut)
        Simulate();
    else
        tickCallbackRegister.RegisterAdvanceTickCallback<&ParticleSystemEntityViewElement::Simulate>(*this);
    return HasParticles() || isAlive;
}

void ParticleSystemEntityViewElement::Simulate()
{
    // Slightly later than the tick, so that rounding can't delay particles that are due on it.
    const float time = _time.GetTime() + 0.0001F;
    const Platform::Pose emitter = GetPose(Object());
    for (Platform::ParticleSystem& system : _particleSystems)
    {
        system.SetEmitting(!_isFadingOut);
        system.SimulateTo(time, emitter);
    }
}

bool ParticleSystemEntityViewElement::CompleteFrame(float realDeltaTime)
{
    return EntityViewElementBase::CompleteFrame(realDeltaTime) || HasParticles();
}

void ParticleSystemEntityViewElement::CreateSnapshot()
{
    EntityViewElementBase::CreateSnapshot();
    _snapshotTime = _time;
    _snapshotIsFadingOut = _isFadingOut;
    for (std::size_t i = 0; i < _particleSystems.size(); ++i)
        _snapshotStates[i] = _particleSystems[i].State();
}

void ParticleSystemEntityViewElement::RollbackToSnapshot()
{
    EntityViewElementBase::RollbackToSnapshot();
    _time = _snapshotTime;
    _isFadingOut = _snapshotIsFadingOut;
    for (std::size_t i = 0; i < _particleSystems.size(); ++i)
        _particleSystems[i].SetState(_snapshotStates[i]);
}

void ParticleSystemEntityViewElement::ReleaseControl()
{
    EntityViewElementBase::ReleaseControl();
    _isFadingOut = true;
}

void ParticleSystemEntityViewElement::AdvanceTickLifetime(TickAdvanceType tickAdvanceType)
{
    EntityViewElementBase::AdvanceTickLifetime(tickAdvanceType);
    _time = _time.Advance(tickAdvanceType);
}

bool ParticleSystemEntityViewElement::HasParticles() const
{
    return std::ranges::any_of(_particleSystems, &Platform::ParticleSystem::HasParticles);
}

} // namespace ZUB
