#include "tools/art/Synth.h"

namespace Art
{
namespace
{

using Samples = std::vector<float>;

// The echoes of four walls, as comb filters. A loop is played twice, so that its start has the echo of its end.
Samples Echoes(const Samples& played, bool loops, std::size_t farther)
{
    Samples room(played.size());
    for (const std::size_t delay : {1213, 1511, 1787, 2069})
    {
        Samples echo(delay + farther);
        Filter wall;
        for (int round = loops ? 0 : 1; round < 2; ++round)
            for (std::size_t i = 0; i < played.size(); ++i)
            {
                float& past = echo[(i + static_cast<std::size_t>(round) * played.size()) % echo.size()];
                const float heard = past;
                past = played[i] + 0.72F * wall.Low(heard, 3800);
                if (round == 1)
                    room[i] += heard / 4;
            }
    }
    return room;
}

// An allpass filter: multiplies the echoes without changing the tone.
void Scatter(Samples& room, bool loops, std::size_t delay)
{
    Samples line(delay);
    std::size_t next = 0;
    const auto pass = [&](float heard) {
        float& past = line[next++ % delay];
        const float out = past - 0.6F * heard;
        past = heard + 0.6F * out;
        return out;
    };
    if (loops)
        std::for_each(room.end() - std::min(std::ssize(room), std::ptrdiff_t{k_rate}), room.end(), pass);
    std::ranges::transform(room, room.begin(), pass);
}

float Peak(const Sound& sound)
{
    float highest = 1e-6F;
    for (const Samples& side : sound.sides)
        for (const float sample : side)
            highest = std::max(highest, std::abs(sample));
    return highest;
}

float Loudness(const Sound& sound)
{
    constexpr std::size_t k_window = k_rate / 10;
    std::vector<float> energy(sound.Length() / k_window + 1);
    for (const Samples& side : sound.sides)
    {
        Filter filter;
        for (std::size_t i = 0; i < side.size(); ++i)
            energy[i / k_window] += std::pow(filter.High(side[i], 350), 2.0F);
    }
    return 10 * std::log10(std::ranges::max(energy) / (2 * k_window));
}

} // namespace

void AddReverb(Sound& sound, float share)
{
    Samples middle(sound.Length());
    for (std::size_t i = 0; i < middle.size(); ++i)
        middle[i] = (sound.sides[0][i] + sound.sides[1][i]) / 2;
    for (const std::size_t side : {0U, 1U})
    {
        Samples room = Echoes(middle, sound.loops, 37 * side);
        for (const std::size_t delay : {241U, 83U})
            Scatter(room, sound.loops, delay + 11 * side);
        for (std::size_t i = 0; i < room.size(); ++i)
            sound.sides[side][i] += share * room[i];
    }
}

void Drive(Sound& sound, float drive)
{
    sound.ForEach([drive](float& sample) { sample = std::tanh(drive * sample); });
}

void Finish(Sound& sound, float peak)
{
    const float highest = Peak(sound);
    const std::size_t fade = sound.loops ? 0 : std::min<std::size_t>(sound.Length(), k_rate / 50);
    for (Samples& side : sound.sides)
        for (std::size_t i = 0; i < side.size(); ++i)
        {
            const std::size_t left = side.size() - i;
            side[i] *= peak / highest * (left < fade ? static_cast<float>(left) / static_cast<float>(fade) : 1);
        }
}

void NormaliseLoudness(Sound& sound, float loudness)
{
    const float gain = std::pow(10.0F, (loudness - Loudness(sound)) / 20);
    Finish(sound, std::min(gain * Peak(sound), 0.97F));
}

} // namespace Art
