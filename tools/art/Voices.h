#pragma once

#include "tools/art/Synth.h"

#include <array>

namespace Art
{

// A tone whose pitch falls, for drums, punches and buttons.
inline auto Thump(float from, float to, float fall, float length)
{
    return [=, wave = Oscillator()](float time) mutable {
        return wave.Sine(to + (from - to) * Decay(time, fall)) * Decay(time, length);
    };
}

// Filtered noise that decays. Each frequency has its own random seed, so that layers sound wide in stereo.
inline auto Hiss(float frequency, float narrowness, float length)
{
    return [=, noise = Noise{static_cast<std::uint32_t>(977 * frequency)}, filter = Filter()](float time) mutable {
        return filter.Band(noise(), frequency, narrowness) * Decay(time, length);
    };
}

// A metallic sound with inharmonic partials.
inline auto Bell(float frequency, float length)
{
    return [=, waves = std::array<Oscillator, 4>()](float time) mutable {
        constexpr float k_partials[] = {1, 2.76F, 5.4F, 8.9F};
        float sum = 0;
        for (int i = 0; i < 4; ++i)
            sum += waves[static_cast<std::size_t>(i)].Sine(frequency * k_partials[i]) *
                   Decay(time, length / static_cast<float>(1 + i)) / static_cast<float>(1 + i);
        return sum;
    };
}

inline auto Swoosh(float from, float to, float length)
{
    return [=, noise = Noise(), filter = Filter()](float time) mutable {
        const float way = time / length;
        return filter.Band(noise(), from * std::pow(to / from, way), 2.2F) * Swell(way * way, 1);
    };
}

} // namespace Art
