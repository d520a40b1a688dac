#include "tools/art/Recipes.h"
#include "tools/art/Throat.h"

#include <algorithm>

// What escapes fighters who strike hard or are struck hard: air above all, for nobody means to say anything.
namespace Art
{
namespace
{

struct Fighter
{
    const char* name;
    float pitch; // Hz, at ease
    float size;  // of the head
};
constexpr Fighter k_fighters[] = {
    {"Ember", 118, 1}, {"Heron", 205, 0.86F}, {"Anvil", 88, 1.08F}, {"Lantern", 142, 0.95F}, {"Thorn", 182, 0.89F}};

// "Hah": the belly pushes the air out at once.
Sound Strike(const Fighter& fighter, int variant)
{
    const float length = variant == 0 ? 0.24F : 0.19F;
    const Vowel vowel = variant == 0 ? k_ah : k_uh;
    Sound sound(length + 0.08);
    sound.Add(
        0, length, 1,
        [=, throat = Throat(fighter.size, 31U + static_cast<std::uint32_t>(variant))](float time) mutable {
            const float force = std::min(time / 0.025F, 1.0F) * Decay(std::max(time - 0.05F, 0.0F), 0.05F);
            const float pitch = fighter.pitch * (1.35F + 0.25F * Decay(time, 0.06F));
            return throat.Say(vowel, {pitch, 0.35F * force * force, 0.55F * force, 0.4F});
        });
    AddRoom(sound, 0.12F);
    FinishAt(sound, -25);
    return sound;
}

// "Ugh": the throat closes first, gives way, and the breath comes after.
Sound Hurt(const Fighter& fighter, int variant)
{
    const float length = variant == 0 ? 0.32F : 0.26F;
    Sound sound(length + 0.08);
    sound.Add(
        0, length, 1,
        [=, throat = Throat(fighter.size, 57U + static_cast<std::uint32_t>(variant))](float time) mutable {
            const float cry = std::min(time / 0.012F, 1.0F) * Decay(std::max(time - 0.07F, 0.0F), 0.045F);
            const float breath = Swell(std::max(time - 0.03F, 0.0F), length - 0.03F);
            const float fall = variant == 0 ? 0.85F : 0.7F;
            const float pitch = fighter.pitch * (1 + fall * Decay(time, 0.12F));
            return throat.Say(time < 0.08F ? k_uh : k_aw, {pitch, 0.5F * cry, 0.3F * cry + 0.22F * breath, 0.5F});
        });
    AddRoom(sound, 0.12F);
    FinishAt(sound, -24);
    return sound;
}

} // namespace

std::vector<std::pair<std::string, Sound>> EffortSounds()
{
    std::vector<std::pair<std::string, Sound>> sounds;
    for (const Fighter& fighter : k_fighters)
        for (const int variant : {0, 1})
        {
            const std::string end = variant == 0 ? "" : "Other";
            sounds.emplace_back(fighter.name + ("Strikes" + end), Strike(fighter, variant));
            sounds.emplace_back(fighter.name + ("Hurts" + end), Hurt(fighter, variant));
        }
    return sounds;
}

} // namespace Art
