#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <vector>

namespace Art
{

constexpr int k_rate = 48000;

// A stereo buffer, into which voices are mixed.
struct Sound
{
    std::array<std::vector<float>, 2> sides;
    bool loops = false; // voices that last longer than the sound wrap around to its start

    explicit Sound(double seconds, bool loops = false) : loops(loops)
    {
        sides.fill(std::vector<float>(static_cast<std::size_t>(seconds * k_rate)));
    }
    std::size_t Length() const { return sides[0].size(); }

    // Mixes in a voice, a function that returns the sample at a time in seconds since the voice's start. `pan` is the
    // stereo position, from -1 (left) to 1 (right), with constant power.
    template <typename Voice>
    void Add(double start, double seconds, float volume, Voice voice, float pan = 0)
    {
        const float angle = (pan + 1) * std::numbers::pi_v<float> / 4;
        const float left = volume * std::numbers::sqrt2_v<float> * std::cos(angle);
        const float right = volume * std::numbers::sqrt2_v<float> * std::sin(angle);
        const auto first = static_cast<std::size_t>(start * k_rate);
        const auto count = static_cast<std::size_t>(seconds * k_rate);
        for (std::size_t i = 0; i < count; ++i)
        {
            std::size_t moment = first + i;
            if (moment >= Length() && !loops)
                return;
            moment %= Length();
            // Short fades, so that no voice begins or ends with a click.
            constexpr float k_rise = 16;
            constexpr float k_end = 480;
            const float edge =
                std::min({static_cast<float>(i + 1) / k_rise, static_cast<float>(count - i) / k_end, 1.0F});
            const float sample = edge * voice(static_cast<float>(i) / k_rate);
            sides[0][moment] += left * sample;
            sides[1][moment] += right * sample;
        }
    }

    template <typename Change>
    void ForEach(Change change)
    {
        for (auto& side : sides)
            for (float& sample : side)
                change(sample);
    }
};

// Exponential decay, to 1/e after `seconds`.
inline float Decay(float time, float seconds) { return std::exp(-time / seconds); }
// Rises and falls as half a sine, without a click.
inline float Swell(float time, float seconds)
{
    return std::sin(std::numbers::pi_v<float> * std::clamp(time / seconds, 0.0F, 1.0F));
}

// Oscillators and filters, which keep their state from sample to sample.
struct Oscillator
{
    float phase = 0;

    float Turn(float frequency)
    {
        phase += frequency / k_rate;
        return phase -= std::floor(phase);
    }
    float Sine(float frequency) { return std::sin(2 * std::numbers::pi_v<float> * Turn(frequency)); }
    // With a smoothed edge (PolyBLEP), because high notes would alias otherwise.
    float Saw(float frequency)
    {
        const float step = std::abs(frequency) / k_rate;
        const float turn = Turn(frequency);
        const float edge = std::min(turn, 1 - turn) < step ? 1 - std::min(turn, 1 - turn) / step : 0;
        return 2 * turn - 1 + (turn < 0.5F ? edge * edge : -edge * edge);
    }
};

struct Noise
{
    std::uint32_t state = 1;

    float operator()()
    {
        state = state * 1664525 + 1013904223;
        return static_cast<float>(state >> 8) / (1 << 23) - 1;
    }
};

struct Filter
{
    float low = 0;
    float band = 0;

    // `narrowness` is the filter's Q: a narrower band rings more.
    float Band(float sample, float frequency, float narrowness) { return Run(sample, frequency, narrowness), band; }
    float Low(float sample, float frequency, float narrowness = 0.7F)
    {
        return Run(sample, frequency, narrowness), low;
    }
    float High(float sample, float frequency) { return Run(sample, frequency, 0.7F); }

private:
    float Run(float sample, float frequency, float narrowness)
    {
        const float speed = 2 * std::sin(std::numbers::pi_v<float> * std::min(frequency, 7500.0F) / k_rate);
        low += speed * band;
        const float high = sample - low - band / narrowness;
        band += speed * high;
        return high;
    }
};

// Adds the reverb of a small room, with different delays for each ear.
void AddReverb(Sound& sound, float share);
// Saturates loud samples, as an overdriven speaker does. More drive makes the sound denser.
void Drive(Sound& sound, float drive);
// Normalises the sound to `peak`, with a short fade-out unless the sound loops.
void Finish(Sound& sound, float peak);
// Normalises the sound to `loudness`, in decibels: the power of the loudest tenth of a second, without the bass, which
// no phone plays.
void NormaliseLoudness(Sound& sound, float loudness);

} // namespace Art
