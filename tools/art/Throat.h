#pragma once

#include "tools/art/Synth.h"

#include <array>
#include <cmath>

namespace Art
{

// The formants of a tall man's vowel, in Hz.
using Vowel = std::array<float, 4>;
inline constexpr Vowel k_ah{730, 1090, 2440, 3400};
inline constexpr Vowel k_aw{570, 840, 2410, 3300};
inline constexpr Vowel k_eh{530, 1840, 2480, 3500};
inline constexpr Vowel k_ee{270, 2290, 3010, 3600};
inline constexpr Vowel k_oo{300, 870, 2240, 3200};
inline constexpr Vowel k_uh{500, 1400, 2450, 3400};

// The state of a voice at one moment.
struct Breath
{
    float pitch = 120; // Hz
    float tone = 1;    // volume of the vocal cords
    float air = 0.1F;  // volume of the breath noise
    float press = 0;   // 0 speaks, 1 shouts: the mouth is wide open, and overtones grow
};

// A formant synthesiser: vocal cords with jitter and shimmer, and the mouth that filters them.
class Throat
{
public:
    // `size` is the size of the head, 1 for an average man. Smaller heads have higher formants.
    Throat(float size, std::uint32_t seed) : _size(size), _noise{seed} {}

    float Say(const Vowel& vowel, const Breath& breath)
    {
        const float before = _cords.phase;
        const float saw = _cords.Saw(breath.pitch * _jitter);
        if (_cords.phase < before) // a new cycle of the cords
        {
            _jitter = 1 + (0.012F + 0.02F * breath.press) * _noise();
            _shimmer = 1 + (0.08F + 0.12F * breath.press) * _noise();
        }
        const float edge = saw - _last; // the derivative, in which all overtones are equally loud
        _last = saw;
        const float open = _cords.phase < 0.6F ? 1 : 0.4F; // less breath passes while the vocal cords are closed
        const float air = _noise();
        const float hiss = breath.air * open * 4 * (air - _lastAir);
        const float source = breath.tone * _shimmer * (saw + (1 + 6 * breath.press) * edge) + hiss;
        _lastAir = air;
        float sample = 0.03F * hiss; // breath at the lips, which the mouth doesn't filter
        for (std::size_t i = 0; i < vowel.size(); ++i)
        {
            // Formants glide from one vowel to the next. Shouting opens the mouth, which raises the first formant.
            const float wanted = vowel[i] * (i == 0 ? 1 + 0.25F * breath.press : 1) / _size;
            _mouth[i] += (wanted - _mouth[i]) * (_mouth[i] > 0 ? 0.0006F : 1);
            constexpr std::array k_narrow{6.0F, 9.0F, 12.0F, 12.0F};
            constexpr std::array k_share{0.17F, -0.09F, 0.025F, -0.015F}; // alternating signs, or they would cancel out
            sample += k_share[i] * _formants[i].Band(source, _mouth[i], k_narrow[i] / (1 + 0.5F * breath.press));
        }
        return sample;
    }

private:
    float _size;
    Noise _noise;
    Oscillator _cords;
    float _jitter = 1;
    float _shimmer = 1;
    float _last = 0;
    float _lastAir = 0;
    std::array<float, 4> _mouth{};
    std::array<Filter, 4> _formants;
};

} // namespace Art
