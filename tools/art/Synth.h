#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <vector>

namespace Art
{

constexpr int k_rate = 48000;

// One channel, with as many samples as anybody has added.
struct Sound
{
    std::vector<float> samples;
    bool loops = false; // what lasts longer than the sound goes on at its beginning

    explicit Sound(double seconds, bool loops = false)
        : samples(static_cast<std::size_t>(seconds * k_rate)), loops(loops)
    {}

    // Adds what the voice says for each moment, in seconds since the start.
    template <typename Voice>
    void Add(double start, double seconds, float volume, Voice voice)
    {
        const auto first = static_cast<std::size_t>(start * k_rate);
        for (std::size_t i = 0; i < static_cast<std::size_t>(seconds * k_rate); ++i)
        {
            const float sample = volume * voice(static_cast<float>(i) / k_rate);
            if (first + i < samples.size())
                samples[first + i] += sample;
            else if (loops)
                samples[(first + i) % samples.size()] += sample;
        }
    }
};

// Falls to a third in this time.
inline float Decay(float time, float seconds) { return std::exp(-time / seconds); }
// Rises and falls without a crackle.
inline float Swell(float time, float seconds)
{
    return std::sin(std::numbers::pi_v<float> * std::clamp(time / seconds, 0.0F, 1.0F));
}

// Keep their state from sample to sample.
struct Wave
{
    float phase = 0;

    float Turn(float frequency)
    {
        phase += frequency / k_rate;
        return phase -= std::floor(phase);
    }
    float Sine(float frequency) { return std::sin(2 * std::numbers::pi_v<float> * Turn(frequency)); }
    // Its edge is rounded, or high notes would bring tones that nobody plays.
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

    // A narrower band rings more.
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

// A small room around the sound.
void AddRoom(Sound& sound, float share);
// To this peak, with a short fade at the end unless it loops.
void Finish(Sound& sound, float peak);

} // namespace Art
