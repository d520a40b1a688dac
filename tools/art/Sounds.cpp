#include "tools/art/Recipes.h"
#include "tools/art/Voices.h"

namespace Art
{
namespace
{

// A wooden click, high enough for a phone's speaker.
Sound Click()
{
    Sound sound(0.09);
    sound.Add(0, 0.08, 1, Thump(1250, 640, 0.005F, 0.011F));
    sound.Add(0, 0.08, 0.2F, Thump(420, 260, 0.008F, 0.016F));
    sound.Add(0, 0.03, 0.6F, Hiss(4200, 1.5F, 0.003F));
    Finish(sound, 0.4F);
    return sound;
}

Sound Refuse()
{
    Sound sound(0.26);
    for (const double start : {0.0, 0.09})
        sound.Add(start, 0.16, 1, [wave = Oscillator(), filter = Filter()](float time) mutable {
            return filter.Low(wave.Saw(185 - 200 * time), 1500) * Decay(time, 0.035F);
        });
    Finish(sound, 0.28F);
    return sound;
}

Sound CardSlide()
{
    Sound sound(0.24);
    sound.Add(0, 0.17, 0.8F, Swoosh(1400, 5200, 0.17F));
    sound.Add(0.14, 0.06, 0.8F, Thump(700, 260, 0.006F, 0.012F));
    sound.Add(0.14, 0.05, 0.6F, Hiss(5200, 1, 0.005F));
    Finish(sound, 0.5F);
    return sound;
}

Sound Whoosh()
{
    Sound sound(0.4);
    sound.Add(0, 0.36, 1, Swoosh(500, 3600, 0.36F));
    AddReverb(sound, 0.3F);
    Finish(sound, 0.5F);
    return sound;
}

// A blow: a sharp crack, a dull impact and a low thump.
Sound Hit()
{
    Sound sound(0.5);
    sound.Add(0, 0.08, 2.6F, Hiss(2600, 0.8F, 0.014F));
    sound.Add(0.004, 0.2, 2.6F, Hiss(700, 1.2F, 0.04F));
    sound.Add(0.004, 0.4, 0.5F, Thump(300, 70, 0.03F, 0.12F));
    Drive(sound, 2.4F);
    AddReverb(sound, 0.3F);
    Finish(sound, 0.85F);
    return sound;
}

Sound Reward()
{
    Sound sound(0.9);
    double start = 0;
    for (const float note : {784.0F, 988.0F, 1175.0F, 1568.0F})
    {
        sound.Add(start, 0.5, 0.5F, Bell(note, 0.13F));
        sound.Add(start, 0.02, 0.12F, Hiss(6000, 1, 0.003F));
        start += 0.065;
    }
    AddReverb(sound, 0.45F);
    Finish(sound, 0.6F);
    return sound;
}

// Rings when the round begins.
Sound Gong()
{
    Sound sound(1.6);
    for (const float detuning : {1.0F, 1.004F})
        sound.Add(0, 1.6, 0.6F, Bell(392 * detuning, 0.5F));
    sound.Add(0, 0.3, 1, Thump(180, 60, 0.03F, 0.1F));
    sound.Add(0, 0.03, 0.4F, Hiss(5000, 1, 0.005F));
    AddReverb(sound, 0.5F);
    Finish(sound, 0.7F);
    return sound;
}

} // namespace

std::vector<std::pair<std::string, Sound>> AllSounds()
{
    std::vector<std::pair<std::string, Sound>> sounds;
    sounds.emplace_back("Click", Click());
    sounds.emplace_back("Refuse", Refuse());
    sounds.emplace_back("CardSlide", CardSlide());
    sounds.emplace_back("Whoosh", Whoosh());
    sounds.emplace_back("Hit", Hit());
    sounds.emplace_back("Reward", Reward());
    sounds.emplace_back("Gong", Gong());
    for (auto&& more : {FightSounds, CrowdSounds, Music})
        for (auto& sound : more())
            sounds.push_back(std::move(sound));
    return sounds;
}

} // namespace Art
