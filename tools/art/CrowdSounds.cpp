#include "tools/art/Recipes.h"
#include "tools/art/Throat.h"
#include "tools/art/Voices.h"

#include <algorithm>

// Crowd sounds: hundreds of voices with different positions and pitches, because plain noise would sound like rain.
namespace Art
{
namespace
{

struct Person
{
    std::uint32_t seed;
    float pitch; // Hz, when calm
    float size;  // size of the head, 1 for an average man
    float pan;
    Noise chance;

    // Even numbers are men, odd numbers are women.
    explicit Person(int number) : seed(7919 * static_cast<std::uint32_t>(number) + 17), chance{seed}
    {
        for (int i = 0; i < 4; ++i)
            chance(); // skips the first numbers, which are alike for neighbouring seeds
        const bool isMan = number % 2 == 0;
        pitch = (isMan ? 118 : 208) * std::exp2(0.3F * chance());
        size = (isMan ? 1 : 0.86F) * (1 + 0.06F * chance());
        pan = 0.95F * chance();
    }
    float Between(float low, float high) { return low + (high - low) * (chance() + 1) / 2; }
};

// Speech-like babble: four or five syllables a second, in phrases of falling pitch, with a breath after each.
auto Talk(Person person)
{
    return [=, throat = Throat(person.size, person.seed), vowel = k_uh, until = 0.0F, start = 0.0F, left = 0,
            fall = 1.0F, accent = 1.0F, lips = Filter(), isSharp = false](float time) mutable {
        constexpr std::array k_vowels{k_ah, k_uh, k_eh, k_ee, k_oo, k_aw, k_uh};
        if (time >= until)
        {
            start = time;
            if (--left < 0)
            {
                left = static_cast<int>(person.Between(3, 12));
                fall = 1.15F;
                accent = 0;
                until = time + person.Between(0.25F, 1.1F);
            }
            else
            {
                vowel = k_vowels[static_cast<std::size_t>(person.Between(0, 6.99F))];
                accent = person.Between(0.5F, 1.1F);
                fall *= 0.97F;
                isSharp = person.Between(0, 1) < 0.3F;
                until = time + person.Between(0.13F, 0.29F);
            }
        }
        const float way = (time - start) / (until - start);
        const float loud = accent * std::min({1.0F, 7 * way, 4 * (1 - way)});
        const float hiss = isSharp && way < 0.3F ? 0.25F * accent * Swell(way, 0.3F) : 0;
        const float pitch = person.pitch * fall * (1 + 0.08F * accent * Swell(way, 1));
        return throat.Say(vowel, {pitch, loud, 0.06F * loud}) + lips.Band(hiss * person.chance(), 5200, 1.5F);
    };
}

// A shout whose pitch jumps up and falls, while one vowel changes to another.
struct Cry
{
    Vowel from;
    Vowel to;
    float length;
    float high = 2.1F; // highest pitch, relative to the person's usual pitch
    float end = 1.6F;
    float press = 1;
};

auto Shout(const Person& person, const Cry& cry)
{
    return [=, throat = Throat(person.size, person.seed)](float time) mutable {
        const float way = std::min(time / cry.length, 1.0F);
        const float rise = std::min(time / 0.09F, 1.0F);
        const float pitch = person.pitch * (cry.end + (cry.high - cry.end) * Swell(0.15F + 0.85F * way, 1)) *
                            (0.8F + 0.2F * rise) * (1 + 0.012F * std::sin(35 * time + person.size * 60));
        const float loud = rise * std::min(1.0F, 2.5F * (1 - way));
        return throat.Say(way < 0.35F ? cry.from : cry.to, {pitch, loud, 0.25F * loud, cry.press});
    };
}

// Random shouts with short pauses.
void Cheer(Sound& sound, Person person, float from, float to, float volume)
{
    constexpr std::pair<Vowel, Vowel> k_cries[] = {
        {k_ee, k_ah}, {k_eh, k_eh}, {k_oo, k_oo}, {k_ah, k_ah}, {k_aw, k_aw}};
    for (float time = from; time < to;)
    {
        const auto& [first, second] = k_cries[static_cast<std::size_t>(person.Between(0, 4.99F))];
        const float length = person.Between(0.35F, 1.3F);
        const Cry cry{first, second, length, person.Between(1.7F, 2.5F), person.Between(1.3F, 1.8F)};
        sound.Add(time, length, volume * person.Between(0.5F, 1), Shout(person, cry), person.pan);
        time += length + person.Between(0.15F, 0.9F);
    }
}

// Each person claps at a pitch and a pace of their own.
void Clap(Sound& sound, Person person, float from, float to, float volume)
{
    const float hollow = person.Between(750, 2300);
    const float pace = person.Between(0.2F, 0.31F);
    for (float time = from + person.Between(0, pace); time < to; time += pace * person.Between(0.9F, 1.1F))
        sound.Add(
            time, 0.06, volume * person.Between(0.6F, 1),
            [noise = Noise{static_cast<std::uint32_t>(1e5F * time) + person.seed}, palms = Filter(), skin = Filter(),
             hollow](float since) mutable {
                const float burst = noise() * Decay(since, 0.004F);
                return 8 * palms.Band(burst, hollow, 2) + skin.High(burst, 2500);
            },
            person.pan);
}

// A whistle with two fingers: the pitch rises, and falls again.
void Whistle(Sound& sound, Person person, float start, float volume)
{
    const float high = person.Between(2300, 3300);
    const float length = person.Between(0.4F, 0.8F);
    sound.Add(
        start, length, volume,
        [=, wave = Oscillator(), noise = Noise{person.seed}, air = Filter()](float time) mutable {
            const float way = time / length;
            const float pitch = high * (0.62F + 0.38F * Swell(way < 0.3F ? way : 0.3F + 0.9F * (way - 0.3F), 0.8F));
            return Swell(std::sqrt(way), 1) * (wave.Sine(pitch) + 0.8F * air.Band(noise(), pitch, 8));
        },
        person.pan);
}

// Makes a sound distant, with reverb and a low-pass filter, because air and people absorb high frequencies.
Sound Afar(Sound sound, float heights, float loudness)
{
    for (auto& side : sound.sides)
    {
        Filter air;
        if (sound.loops) // warms up the filter with the loop's end
            for (std::size_t i = side.size() - k_rate / 10; i < side.size(); ++i)
                air.Low(side[i], heights);
        for (float& sample : side)
            sample = air.Low(sample, heights);
    }
    AddReverb(sound, 0.45F);
    NormaliseLoudness(sound, loudness);
    return sound;
}

Sound Murmur()
{
    constexpr int k_talkers = 90;
    constexpr float k_length = 12;
    Sound sound(k_length, true);
    for (int i = 0; i < k_talkers; ++i)
    {
        Person person(i);
        const float near = person.Between(0.25F, 1); // closeness: 1 is next to the ring
        sound.Add(person.Between(0, k_length), k_length, near * near, Talk(person), person.pan);
    }
    return Afar(std::move(sound), 4200, -24);
}

Sound Cheers()
{
    constexpr float k_length = 9;
    Sound sound(k_length, true);
    for (int i = 0; i < 70; ++i)
    {
        Person person(200 + i);
        const float start = person.Between(0, k_length);
        Cheer(sound, person, start, start + k_length - 1.3F, person.Between(0.3F, 1));
    }
    return Afar(std::move(sound), 5200, -20);
}

// The same cry from many people, each a little earlier or later.
Sound Together(int first, int people, const Cry& cry, double seconds, float spread)
{
    Sound sound(seconds);
    for (int i = 0; i < people; ++i)
    {
        Person person(first + i);
        Cry own = cry;
        own.length *= person.Between(0.6F, 1.2F);
        own.high *= person.Between(0.9F, 1.12F);
        const float late = person.Between(0, 1);
        sound.Add(spread * late * late, own.length, person.Between(0.3F, 1), Shout(person, own), person.pan);
    }
    return sound;
}

Sound Ooh(int first, float length)
{
    return Afar(Together(first, 80, {k_aw, k_oo, length, 1.75F, 1.05F, 0.5F}, 2, 0.3F), 4600, -19);
}

// The breath noise of many people, and a short, quiet cry.
Sound Gasp()
{
    Sound sound = Together(500, 26, {k_ah, k_uh, 0.4F, 1.9F, 1.5F, 0.3F}, 1.4, 0.25F);
    sound.ForEach([](float& sample) { sample *= 0.35F; });
    for (int i = 0; i < 70; ++i)
    {
        Person person(550 + i);
        const float length = person.Between(0.3F, 0.5F);
        sound.Add(
            person.Between(0, 0.16F), length, person.Between(0.4F, 1),
            [=, throat = Throat(person.size, person.seed)](float time) mutable {
                const float way = time / length;
                return throat.Say(way < 0.5F ? k_uh : k_ah, {100, 0, 2 * way * std::min(1.0F, 6 * (1 - way))});
            },
            person.pan);
    }
    return Afar(std::move(sound), 4000, -21);
}

// The reaction to a knock-out: everybody shouts.
Sound Roar()
{
    Sound sound = Together(700, 110, {k_eh, k_ah, 2.6F, 2.5F, 1.7F}, 6, 0.5F);
    for (int i = 0; i < 60; ++i)
    {
        Person person(850 + i);
        Cheer(sound, person, person.Between(0.8F, 2.2F), person.Between(3, 5), person.Between(0.3F, 0.8F));
    }
    for (auto& side : sound.sides)
        for (std::size_t i = 0; i < side.size(); ++i)
            side[i] *= std::min(1.0F, 2.5F * (1 - static_cast<float>(i) / static_cast<float>(side.size())));
    return Afar(std::move(sound), 5600, -15);
}

Sound Applause()
{
    constexpr float k_length = 9;
    Sound sound(k_length, true);
    for (int i = 0; i < 110; ++i)
    {
        Person person(1000 + i);
        const float start = person.Between(0, k_length);
        Clap(sound, person, start, start + k_length - 0.2F, person.Between(0.25F, 1));
    }
    for (int i = 0; i < 14; ++i)
    {
        Person person(1200 + i);
        const float start = person.Between(0, k_length);
        Cheer(sound, person, start, start + k_length - 1.3F, 0.35F);
    }
    for (int i = 0; i < 5; ++i)
        Whistle(sound, Person(1300 + i), 0.6F + 1.83F * static_cast<float>(i), 0.5F);
    return Afar(std::move(sound), 4800, -22);
}

} // namespace

std::vector<std::pair<std::string, Sound>> CrowdSounds()
{
    std::vector<std::pair<std::string, Sound>> sounds;
    sounds.emplace_back("CrowdMurmur", Murmur());
    sounds.emplace_back("CrowdCheers", Cheers());
    sounds.emplace_back("CrowdOoh", Ooh(300, 0.9F));
    sounds.emplace_back("CrowdOohOther", Ooh(400, 1.2F));
    sounds.emplace_back("CrowdGasp", Gasp());
    sounds.emplace_back("CrowdRoar", Roar());
    sounds.emplace_back("CrowdApplause", Applause());
    return sounds;
}

} // namespace Art
