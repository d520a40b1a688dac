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

// Left and right, with as much in them as anybody has added.
struct Sound
{
    std::array<std::vector<float>, 2> sides;
    bool loops = false; // what lasts longer than the sound goes on at its beginning

    explicit Sound(double seconds, bool loops = false) : loops(loops)
    {
        sides.fill(std::vector<float>(static_cast<std::size_t>(seconds * k_rate)));
    }
    std::size_t Length() const { return sides[0].size(); }

    // Adds what the voice says for each moment, in seconds since the start. It stands between -1, left, and 1, right;
    // from anywhere it is as loud.
    template <typename Voice>
    void Add(double start, double seconds, float volume, Voice voice, float place = 0)
    {
        const float angle = (place + 1) * std::numbers::pi_v<float> / 4;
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
            // Whatever the voice says, it neither begins nor breaks off with a crackle.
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

// A small room around the sound, whose walls answer to each ear in their own time.
void AddRoom(Sound& sound, float share);
// Bends what is loud, as a speaker does at its limit. More drive makes it denser.
void Drive(Sound& sound, float drive);
// To this peak, with a short fade at the end unless it loops.
void Finish(Sound& sound, float peak);
// To this loudness instead, in decibels: that of the loudest tenth of a second, without the depths that no phone plays.
void FinishAt(Sound& sound, float loudness);

} // namespace Art
