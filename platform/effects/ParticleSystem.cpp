#include "platform/effects/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Platform
{
namespace
{

constexpr float k_radians = std::numbers::pi_v<float> / 180;

// Random numbers from 0 to 1, seeded by the particle's number.
class Chance
{
public:
    Chance(std::uint32_t seed, std::uint32_t number) : _state(seed * 0x9E3779B9U ^ (number + 1) * 0x85EBCA6BU) {}

    float Next()
    {
        _state += 0x9E3779B9U;
        std::uint32_t mixed = _state;
        mixed = (mixed ^ mixed >> 16) * 0x21F0AAADU;
        mixed = (mixed ^ mixed >> 15) * 0x735A2D97U;
        mixed ^= mixed >> 15;
        return static_cast<float>(mixed >> 8) * 0x1p-24F;
    }

private:
    std::uint32_t _state;
};

// A random direction within a cone around forward, uniform on the sphere.
Vector3 DirectionInCone(float cone, Chance& chance)
{
    const float least = std::cos(cone * k_radians);
    const float z = 1 - (1 - least) * chance.Next();
    const float around = 2 * std::numbers::pi_v<float> * chance.Next();
    const float r = std::sqrt(std::max(1 - z * z, 0.0F));
    return {r * std::cos(around), r * std::sin(around), z};
}

Vector3 DirectionInFan(float cone, Chance& chance)
{
    const float angle = cone * k_radians * (2 * chance.Next() - 1);
    return {std::sin(angle), std::cos(angle), 0};
}

} // namespace

ParticleSystem::ParticleSystem(std::shared_ptr<const ParticleRecipe> recipe, std::uint32_t seed)
    : _recipe(std::move(recipe)), _seed(seed)
{
    _state.particles.reserve(static_cast<std::size_t>(_recipe->most));
}

void ParticleSystem::Clear()
{
    _state.time = -1;
    _state.particles.clear();
}

void ParticleSystem::SimulateTo(float time, const Pose& emitter)
{
    if (time < _state.time)
        Clear();
    const float from = _state.time;
    _state.time = time;
    std::erase_if(_state.particles, [time](const Particle& one) { return one.bornAt + one.lifetime <= time; });
    if (_state.isEmitting)
        Emit(from, time, emitter);
}

// Emits the particles due in the interval (from, to].
void ParticleSystem::Emit(float from, float to, const Pose& emitter)
{
    const float duration = _recipe->duration;
    // Skips earlier repetitions of a looping system, if all their particles would be dead by now.
    const int first = from < 0 ? 0 : static_cast<int>(std::max(from, to - _recipe->lifetime.most) / duration);
    const int last = to < 0 ? -1 : static_cast<int>(to / duration);
    const auto perRound = static_cast<std::uint32_t>(std::ceil(_recipe->rate * duration));
    std::uint32_t inBursts = 0;
    for (const ParticleRecipe::Burst& burst : _recipe->bursts)
        inBursts += static_cast<std::uint32_t>(burst.count);

    for (int round = first; round <= (_recipe->isLooping ? last : std::min(last, 0)); ++round)
    {
        const float begin = static_cast<float>(round) * duration;
        std::uint32_t number = static_cast<std::uint32_t>(round) * (perRound + inBursts);
        for (const ParticleRecipe::Burst& burst : _recipe->bursts)
        {
            const float time = begin + burst.time;
            for (int i = 0; i < burst.count; ++i, ++number)
                if (time > from && time <= to)
                    Add(time, number, emitter);
        }
        for (std::uint32_t i = 0; i < perRound; ++i, ++number)
            if (const float time = begin + static_cast<float>(i) / _recipe->rate; time > from && time <= to)
                Add(time, number, emitter);
    }
}

void ParticleSystem::Add(float time, std::uint32_t number, const Pose& emitter)
{
    const ParticleRecipe& recipe = *_recipe;
    Chance chance(_seed, number);
    Particle particle;
    particle.bornAt = time;
    particle.lifetime = recipe.lifetime.At(chance.Next());
    if (time + particle.lifetime <= _state.time || std::ssize(_state.particles) >= recipe.most)
        return;

    const Vector3 direction =
        recipe.isFlat ? DirectionInFan(recipe.cone, chance) : DirectionInCone(recipe.cone, chance);
    const float depth = chance.Next();
    const float radius =
        recipe.fillsBall ? recipe.radius * (recipe.isFlat ? std::sqrt(depth) : std::cbrt(depth)) : recipe.radius;
    particle.position = direction * radius;
    particle.velocity = direction * recipe.speed.At(chance.Next());
    if (!recipe.followsEmitter)
    {
        particle.position = emitter * particle.position;
        particle.velocity = emitter.rotation * particle.velocity;
    }
    particle.size = recipe.size.At(chance.Next());
    particle.angle = recipe.angle.At(chance.Next());
    particle.spin = recipe.spin.At(chance.Next());
    // Keeps the list sorted by birth. Emit adds a repetition's bursts first, even if other particles are born earlier.
    const auto place = std::ranges::upper_bound(_state.particles, time, {}, &Particle::bornAt);
    _state.particles.insert(place, particle);
}

bool ParticleSystem::IsOver() const
{
    if (HasParticles())
        return false;
    return !_state.isEmitting || (!_recipe->isLooping && _state.time >= _recipe->duration);
}

void ParticleSystem::CollectViews(std::vector<ParticleView>& views, const Pose& emitter) const
{
    const ParticleRecipe& recipe = *_recipe;
    for (const Particle& particle : _state.particles)
    {
        const float age = _state.time - particle.bornAt;
        // Closed form of linear drag: the speed falls to 1 / e in 1 / drag seconds.
        const float left = std::exp(-recipe.drag * age);
        const float way = recipe.drag > 0 ? (1 - left) / recipe.drag : age;
        const float fall = recipe.drag > 0 ? (age - way) / recipe.drag : age * age / 2;
        Vector3 position = particle.position + particle.velocity * way;
        Vector3 velocity = particle.velocity * left;
        if (recipe.followsEmitter)
        {
            position = emitter * position;
            velocity = emitter.rotation * velocity;
        }
        const float life = age / particle.lifetime;
        views.push_back(
            {position + recipe.acceleration * fall, velocity + recipe.acceleration * way,
             particle.size * recipe.sizeOverLife.At(life), particle.angle + particle.spin * age,
             recipe.color.At(life)});
    }
}

} // namespace Platform
