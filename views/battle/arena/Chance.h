#pragma once

#include "platform/base/Random.h"

namespace ZUB
{

// Random numbers from a fixed seed, to scatter things the same way each time.
class Chance
{
public:
    explicit Chance(std::uint64_t seed) : _random(seed) {}
    float operator()(float least, float most)
    {
        constexpr int k_steps = 1000;
        return least + (most - least) * static_cast<float>(_random.Range(0, k_steps + 1)) / k_steps;
    }

private:
    Platform::Random _random;
};

} // namespace ZUB
