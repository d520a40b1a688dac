#include "tools/art/Synth.h"

namespace Art
{

void AddRoom(Sound& sound, float share)
{
    std::vector<float> room(sound.samples.size());
    // A loop is played once before, so that its beginning lies in the echo of its end.
    for (int round = sound.loops ? 0 : 1; round < 2; ++round)
        for (const int delay : {1213, 1511, 1787, 2069})
        {
            std::vector<float> echo(static_cast<std::size_t>(delay));
            Filter wall;
            for (std::size_t i = 0; i < sound.samples.size(); ++i)
            {
                float& past = echo[i % echo.size()];
                const float heard = past;
                past = sound.samples[i] + 0.72F * wall.Low(heard, 3800);
                if (round == 1)
                    room[i] += heard / 4;
            }
        }
    for (const std::size_t delay : {std::size_t{241}, std::size_t{83}})
    {
        std::vector<float> line(delay);
        std::size_t next = 0;
        const auto pass = [&](float heard) {
            float& past = line[next++ % delay];
            const float out = past - 0.6F * heard;
            past = heard + 0.6F * out;
            return out;
        };
        if (sound.loops)
            std::for_each(room.end() - std::min(std::ssize(room), std::ptrdiff_t{k_rate}), room.end(), pass);
        std::transform(room.begin(), room.end(), room.begin(), pass);
    }
    for (std::size_t i = 0; i < room.size(); ++i)
        sound.samples[i] += share * room[i];
}

void Finish(Sound& sound, float peak)
{
    float highest = 1e-6F;
    for (const float sample : sound.samples)
        highest = std::max(highest, std::abs(sample));
    const std::size_t fade = sound.loops ? 0 : std::min<std::size_t>(sound.samples.size(), k_rate / 50);
    for (std::size_t i = 0; i < sound.samples.size(); ++i)
    {
        const std::size_t left = sound.samples.size() - i;
        sound.samples[i] *= peak / highest * (left < fade ? static_cast<float>(left) / static_cast<float>(fade) : 1);
    }
}

} // namespace Art
