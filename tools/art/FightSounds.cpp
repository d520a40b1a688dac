#include "tools/art/Recipes.h"
#include "tools/art/Voices.h"

namespace Art
{
namespace
{

// Saturates a sound, so that it's as dense as in films, adds reverb, and sets the loudness in decibels.
Sound Driven(Sound sound, float drive, float room, float loudness)
{
    Drive(sound, drive);
    AddReverb(sound, room);
    NormaliseLoudness(sound, loudness);
    return sound;
}

// A tone that falls or rises, with many overtones, for supernatural effects.
auto Beam(float from, float to, float length)
{
    return [=, wave = Oscillator(), other = Oscillator(), filter = Filter()](float time) mutable {
        const float frequency = from * std::pow(to / from, std::min(time / length, 1.0F));
        return filter.Low(wave.Saw(frequency) + other.Saw(frequency * 1.012F), 3 * frequency + 400, 2) *
               Decay(time, length * 0.4F);
    };
}

// A blow has up to two sounds: a short one for the limb that strikes, and a deeper one for solid and heavy blows.

// A slap on the skin, followed by a duller impact on the bone. A thicker limb sounds lower.
Sound Slap(float thickness)
{
    Sound sound(0.3);
    sound.Add(0, 0.06, 3.4F, Hiss(3000 / thickness, 0.6F, 0.006F));
    sound.Add(0.007, 0.09, 3, Hiss(1500 / thickness, 0.8F, 0.012F * thickness));
    sound.Add(0.003, 0.16, 2.2F, Hiss(620 / thickness, 0.9F, 0.026F * thickness));
    sound.Add(0.003, 0.25, 0.4F, Thump(440 / thickness, 140 / thickness, 0.012F, 0.03F * thickness));
    return Driven(std::move(sound), 1.8F, 0.16F, -18.5F);
}

// The low thud of a solid blow on the body. The limb's sound adds the high frequencies.
Sound SolidBlow(float thickness)
{
    Sound sound(0.6);
    for (const float side : {-1.0F, 1.0F})
    {
        sound.Add(0, 0.08, 0.5F, Hiss(1700 / thickness + 250 * side, 0.9F, 0.008F), 0.4F * side);
        sound.Add(0.006, 0.25, 2.2F, Hiss(760 / thickness + 110 * side, 1.3F, 0.035F), 0.6F * side);
    }
    sound.Add(0.004, 0.3, 2.6F, Hiss(480 / thickness, 0.9F, 0.06F));
    sound.Add(0, 0.45, 0.5F, Thump(340 / thickness, 84 / thickness, 0.025F, 0.08F));
    return Driven(std::move(sound), 2.2F, 0.25F, -16.5F);
}

// A crack in both stereo channels, a deep thud, and falling splinters.
Sound HeavyBlow()
{
    Sound sound(1.4);
    for (const float side : {-1.0F, 1.0F})
    {
        sound.Add(0.007 + 0.007 * side, 0.2, 3, Hiss(2100 + 300 * side, 0.6F, 0.03F), 0.8F * side);
        sound.Add(0.02, 0.9, 2.4F, Hiss(800 + 150 * side, 0.6F, 0.13F), 0.8F * side);
    }
    sound.Add(0, 0.6, 3, Hiss(380, 0.8F, 0.16F));
    sound.Add(0, 1.1, 0.6F, Thump(280, 52, 0.06F, 0.2F));
    for (int i = 0; i < 7; ++i) // splinters
        sound.Add(
            0.25 + 0.08 * i, 0.1, 0.6F - 0.06F * static_cast<float>(i),
            Hiss(static_cast<float>(1700 + 700 * (i * 5 % 7)), 2, 0.012F), i % 2 ? 0.8F : -0.8F);
    return Driven(std::move(sound), 2.2F, 0.35F, -9);
}

// A blocked heavy blow, without the splinters of HeavyBlow.
Sound HeavyGuard()
{
    Sound sound(0.7);
    sound.Add(0, 0.1, 2.2F, Hiss(1300, 0.8F, 0.014F));
    sound.Add(0, 0.3, 3, Hiss(520, 1, 0.07F));
    sound.Add(0, 0.6, 0.5F, Thump(210, 72, 0.03F, 0.11F));
    for (const float side : {-1.0F, 1.0F}) // sliding feet
        sound.Add(0.08, 0.4, 0.3F, Swoosh(2400, 900, 0.38F), 0.7F * side);
    return Driven(std::move(sound), 2, 0.25F, -15);
}

// The last blow: deep falling tones, and an iron gong that rings on.
Sound KnockOut()
{
    Sound sound(2.2);
    for (const float side : {-1.0F, 1.0F})
        sound.Add(0, 0.4, 2.4F, Hiss(1500 + 400 * side, 0.6F, 0.05F), 0.7F * side);
    sound.Add(0, 0.9, 0.6F, Beam(900, 55, 0.6F));
    sound.Add(0, 1.6, 1.1F, Thump(230, 41, 0.1F, 0.36F));
    for (const float note : {123.5F, 164.8F, 247.9F, 493.9F}) // B and E, out of tune
        sound.Add(0.02, 2.1, 0.32F, Bell(note, 0.7F));
    sound.Add(0.36, 0.5, 0.9F, Thump(170, 56, 0.03F, 0.12F));
    sound.Add(0.36, 0.3, 1.6F, Hiss(700, 0.8F, 0.06F));
    return Driven(std::move(sound), 1.6F, 0.4F, -8);
}

Sound Slash()
{
    Sound sound(0.55);
    sound.Add(0, 0.2, 0.9F, Swoosh(7000, 1500, 0.16F));
    sound.Add(0, 0.05, 0.9F, Hiss(5600, 0.8F, 0.01F));
    sound.Add(0.01, 0.5, 0.5F, Bell(2480, 0.16F), 0.4F);
    sound.Add(0.01, 0.5, 0.3F, Bell(3130, 0.12F), -0.4F);
    return Driven(std::move(sound), 2, 0.3F, -18);
}

Sound Clang(float frequency)
{
    Sound sound(0.6);
    sound.Add(0, 0.04, 2, Hiss(4200, 0.9F, 0.006F));
    sound.Add(0, 0.6, 0.6F, Bell(frequency, 0.16F), -0.3F);
    sound.Add(0, 0.6, 0.4F, Bell(frequency * 1.49F, 0.1F), 0.3F);
    sound.Add(0, 0.2, 2, Hiss(600, 0.9F, 0.03F));
    return Driven(std::move(sound), 1.8F, 0.3F, -19);
}

// An arrow that hits: a wooden knock, and a shaft that trembles on.
Sound Thock()
{
    Sound sound(0.4);
    sound.Add(0, 0.04, 2.6F, Hiss(3400, 0.8F, 0.004F));
    sound.Add(0, 0.15, 3, Hiss(880, 5, 0.02F));
    sound.Add(0, 0.2, 0.8F, Thump(560, 190, 0.008F, 0.03F));
    sound.Add(0.02, 0.35, 0.9F, [wave = Oscillator(), filter = Filter()](float time) mutable {
        return filter.Band(wave.Saw(196), 1150, 3) * (1 + std::sin(230 * time)) * Decay(time, 0.07F);
    });
    return Driven(std::move(sound), 1.8F, 0.2F, -18);
}

Sound Blast()
{
    Sound sound(0.6);
    for (const float side : {-0.6F, 0.6F})
        sound.Add(0, 0.5, 0.5F, Beam(2600 + 300 * side, 240, 0.32F), side);
    sound.Add(0, 0.4, 1.2F, Hiss(3600, 0.7F, 0.03F));
    return Driven(std::move(sound), 2, 0.35F, -19);
}

// A blocked blow, on cloth and arms: duller than a blow that lands.
Sound Guarded()
{
    Sound sound(0.35);
    sound.Add(0, 0.12, 3, Hiss(480, 1.2F, 0.03F));
    sound.Add(0.004, 0.1, 1.2F, Hiss(1050, 1.2F, 0.014F));
    sound.Add(0, 0.3, 0.35F, Thump(300, 120, 0.014F, 0.045F));
    return Driven(std::move(sound), 1.6F, 0.2F, -22);
}

// A blow that armour absorbs, as a sandbag would.
Sound Swallowed()
{
    Sound sound(0.4);
    sound.Add(0, 0.2, 3, Hiss(260, 1.4F, 0.05F));
    sound.Add(0, 0.35, 0.7F, Thump(150, 64, 0.02F, 0.07F));
    return Driven(std::move(sound), 1.5F, 0.1F, -20);
}

Sound Fizzle()
{
    Sound sound(0.5);
    sound.Add(0, 0.4, 0.5F, Beam(2600, 500, 0.3F));
    sound.Add(0, 0.3, 0.6F, Hiss(4200, 0.8F, 0.05F));
    return Driven(std::move(sound), 1.6F, 0.3F, -22);
}

Sound Swing(float from, float to, float length)
{
    Sound sound(length + 0.1);
    sound.Add(0, length, 1.6F, Swoosh(from, to, length));
    sound.Add(0, length, 1, Swoosh(from / 3, to / 3, length)); // a lower layer for the arm
    return Driven(std::move(sound), 0.7F, 0.15F, -27);
}

Sound Bowstring()
{
    Sound sound(0.45);
    sound.Add(0, 0.3, 0.7F, [wave = Oscillator(), filter = Filter()](float time) mutable {
        return filter.Low(wave.Saw(150 + 60 * Decay(time, 0.02F)), 2400, 1.5F) * Decay(time, 0.05F);
    });
    sound.Add(0.01, 0.25, 0.8F, Swoosh(2600, 6000, 0.22F));
    return Driven(std::move(sound), 1.6F, 0.2F, -24);
}

Sound Launch()
{
    Sound sound(0.6);
    sound.Add(0, 0.45, 0.7F, Beam(220, 1500, 0.28F));
    sound.Add(0, 0.4, 0.8F, Swoosh(600, 4000, 0.36F));
    sound.Add(0, 0.3, 0.8F, Thump(160, 60, 0.03F, 0.09F));
    return Driven(std::move(sound), 1.7F, 0.35F, -21);
}

// A body hits the floor and bounces once.
Sound Fall()
{
    Sound sound(0.6);
    for (const auto& [start, volume] : {std::pair(0.0, 1.0F), {0.17, 0.4F}})
    {
        sound.Add(start, 0.08, 1.2F * volume, Hiss(1500, 0.8F, 0.012F));
        sound.Add(start, 0.2, 2.6F * volume, Hiss(430, 0.8F, 0.045F));
        sound.Add(start, 0.35, 0.35F * volume, Thump(190, 62, 0.03F, 0.07F));
    }
    return Driven(std::move(sound), 1.8F, 0.3F, -19);
}

// A super begins: a deep beat, and a bright chord after it.
Sound Ignite()
{
    Sound sound(1.1);
    sound.Add(0, 0.9, 0.7F, Thump(170, 48, 0.08F, 0.26F));
    sound.Add(0, 0.5, 0.6F, Swoosh(300, 6500, 0.4F));
    for (const float note : {440.0F, 659.0F, 988.0F})
        sound.Add(0.03, 1, 0.22F, Bell(note, 0.3F));
    return Driven(std::move(sound), 1.6F, 0.5F, -15);
}

} // namespace

std::vector<std::pair<std::string, Sound>> FightSounds()
{
    std::vector<std::pair<std::string, Sound>> sounds;
    sounds.emplace_back("Punch", Slap(1));
    sounds.emplace_back("PunchOther", Slap(1.12F));
    sounds.emplace_back("Kick", Slap(1.4F));
    sounds.emplace_back("KickOther", Slap(1.6F));
    sounds.emplace_back("SolidBlow", SolidBlow(1));
    sounds.emplace_back("SolidBlowOther", SolidBlow(1.15F));
    sounds.emplace_back("HeavyBlow", HeavyBlow());
    sounds.emplace_back("HeavyGuard", HeavyGuard());
    sounds.emplace_back("KnockOut", KnockOut());
    sounds.emplace_back("Slash", Slash());
    sounds.emplace_back("ShieldBlow", Clang(370));
    sounds.emplace_back("ArrowBlow", Thock());
    sounds.emplace_back("Blast", Blast());
    sounds.emplace_back("Guarded", Guarded());
    sounds.emplace_back("Swallowed", Swallowed());
    sounds.emplace_back("Parry", Clang(1180));
    sounds.emplace_back("Fizzle", Fizzle());
    sounds.emplace_back("Swing", Swing(700, 2600, 0.2F));
    sounds.emplace_back("BladeSwing", Swing(1600, 6200, 0.24F));
    sounds.emplace_back("Bowstring", Bowstring());
    sounds.emplace_back("Launch", Launch());
    sounds.emplace_back("Fall", Fall());
    sounds.emplace_back("Ignite", Ignite());
    return sounds;
}

} // namespace Art
