#pragma once

#include "platform/effects/ParticleRecipe.h"
#include "platform/scene/Pose.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Platform
{

// A particle's initial values. Its position and look are functions of its age: nothing is integrated, so the result
// doesn't depend on the time steps.
struct Particle
{
    float bornAt = 0;
    float lifetime = 0;
    Vector3 position; // in world space, or in the emitter's space if particles follow it
    Vector3 velocity;
    float size = 0;
    float angle = 0;
    float spin = 0;

    friend bool operator==(const Particle&, const Particle&) = default;
};

// A particle's current position and look.
struct ParticleView
{
    Vector3 position;
    Vector3 velocity;
    float size = 0;
    float angle = 0;
    Color color;
};

// The whole state of a particle system. A copy is a snapshot.
struct ParticleState
{
    float time = -1; // seconds simulated so far; negative before the start
    bool isEmitting = true;
    std::vector<Particle> particles; // all living particles, oldest first

    friend bool operator==(const ParticleState&, const ParticleState&) = default;
};

// Simulates particles without drawing them. Deterministic: random numbers depend only on the seed and the particle's
// number.
class ParticleSystem
{
public:
    explicit ParticleSystem(std::shared_ptr<const ParticleRecipe> recipe, std::uint32_t seed = 1);

    const ParticleRecipe& Recipe() const { return *_recipe; }

    // Must be called before the simulation starts.
    void SetSeed(std::uint32_t seed) { _seed = seed; }

    // Simulates up to this many seconds after the start. Going back in time restarts the system. New particles start at
    // the emitter's current pose.
    void SimulateTo(float time, const Pose& emitter = {});
    void Simulate(float seconds, const Pose& emitter = {})
    {
        SimulateTo(std::max(_state.time, 0.0F) + seconds, emitter);
    }
    // Resets to before the start, without particles.
    void Clear();

    void SetEmitting(bool isEmitting) { _state.isEmitting = isEmitting; }
    bool HasParticles() const { return !_state.particles.empty(); }
    // No particle is alive, and none will be emitted.
    bool IsOver() const;

    const ParticleState& State() const { return _state; }
    void SetState(const ParticleState& state) { _state = state; }

    // Appends all living particles as they look now, in world space.
    void CollectViews(std::vector<ParticleView>& views, const Pose& emitter = {}) const;

private:
    void Emit(float from, float to, const Pose& emitter);
    void Add(float time, std::uint32_t number, const Pose& emitter);

    std::shared_ptr<const ParticleRecipe> _recipe;
    std::uint32_t _seed;
    ParticleState _state;
};

} // namespace Platform
