#pragma once

#include "tools/art/Voices.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Art
{

inline float Held(float time, float length, float attack, float release)
{
    return std::min(time / attack, 1.0F) * (time < length ? 1 : Decay(time - length, release));
}

// The filter opens quickly and then closes halfway, as brass sounds do. Held notes get a vibrato.
inline auto Brass(float frequency, float length)
{
    return [=, waves = std::array<Oscillator, 3>(), filter = Filter()](float time) mutable {
        const float tremble = 1 + 0.006F * std::clamp(3 * time - 0.7F, 0.0F, 1.0F) * std::sin(34 * time);
        const float bent = frequency * tremble * (1 - 0.03F * Decay(time, 0.02F));
        const float saws = waves[0].Saw(bent) + waves[1].Saw(bent * 1.005F) + waves[2].Saw(bent * 0.996F);
        const float opening = 900 + 5600 * (1 - Decay(time, 0.025F)) * (0.45F + 0.55F * Decay(time, 0.16F));
        return filter.Low(saws, opening, 1.1F) * Held(time, length * 0.9F, 0.008F, 0.035F) * 0.4F;
    };
}

inline auto Flute(float frequency, float length)
{
    return [=, wave = Oscillator(), octave = Oscillator(), noise = Noise(), filter = Filter()](float time) mutable {
        const float bent = frequency * (1 + 0.007F * std::min(2 * time, 1.0F) * std::sin(32 * time)) *
                           (1 - 0.05F * Decay(time, 0.025F));
        const float breath = filter.Band(noise(), 2 * frequency, 3) * (0.25F + Decay(time, 0.03F));
        return (wave.Sine(bent) + 0.35F * octave.Sine(2 * bent) + 0.5F * breath) *
               Held(time, length * 0.92F, 0.02F, 0.05F);
    };
}

// A second string plays an octave higher, because phones can't play low notes.
inline auto Bass(float frequency, float length)
{
    return [=, low = Oscillator(), high = Oscillator(), sine = Oscillator(), filter = Filter()](float time) mutable {
        const float strings = 0.3F * low.Saw(frequency) + 0.65F * high.Saw(2.004F * frequency);
        return (filter.Low(strings, 620 + 2100 * Decay(time, 0.045F), 1.6F) + 0.35F * sine.Sine(frequency)) *
               Held(time, length * 0.8F, 0.003F, 0.02F) * Decay(time, 0.5F);
    };
}

// A muted string with a wah-wah filter.
inline auto Wah(float frequency, float length)
{
    return [=, wave = Oscillator(), filter = Filter()](float time) mutable {
        return filter.Band(wave.Saw(frequency), 900 + 1900 * Swell(time, 0.11F), 3) *
               Held(time, std::min(length, 0.09F), 0.002F, 0.02F);
    };
}

inline auto Taiko(float frequency)
{
    return [skin = Thump(2.4F * frequency, frequency, 0.022F, 0.2F),
            rim = Thump(5 * frequency, 2.7F * frequency, 0.01F, 0.05F), stick = Hiss(1500, 0.7F, 0.012F)](
               float time) mutable { return skin(time) + 0.4F * rim(time) + 0.8F * stick(time); };
}

inline auto Snare()
{
    return [body = Thump(360, 190, 0.01F, 0.05F), wires = Hiss(3200, 0.5F, 0.065F)](float time) mutable {
        return 0.7F * body(time) + 1.3F * wires(time);
    };
}

inline auto Cymbal(float length)
{
    return [=, noise = Noise{static_cast<std::uint32_t>(1e5F * length)}, filter = Filter()](float time) mutable {
        return filter.High(noise(), 7000) * Held(time, 0.002F, 0.002F, length);
    };
}

} // namespace Art
