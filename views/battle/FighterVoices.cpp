#include "views/battle/FighterVoices.h"

#include "platform/scene/SceneObject.h"
#include "services/AvatarAddresses.h"

#include <cstdlib>

namespace ZUB
{
namespace
{

// One of two, by the tick, and once for each: a rollback may bring it again, or a little later. After a while, nobody
// cries out any more.
void Cry(std::array<FighterVoices::Sound, 2>& sounds, int tick, float since, float after)
{
    constexpr float k_late = 12; // ticks
    constexpr int k_same = 40;
    if (since < after || since > after + k_late)
        return;
    for (const FighterVoices::Sound& sound : sounds)
        if (std::abs(sound.tick - tick) < k_same)
            return;
    FighterVoices::Sound& next = sounds[tick % 2 == 0 ? 0 : 1];
    next.tick = tick;
    if (!next.source)
        return;
    next.source->SetPitch(0.95F + 0.02F * static_cast<float>(tick % 6));
    next.source->Play();
}

} // namespace

void FighterVoices::Follow(float tick, const Efforts& efforts)
{
    constexpr float k_pain = 9; // ticks until it is felt, and the blow no longer drowns it
    for (std::size_t i = 0; i < fighters.size(); ++i)
    {
        const auto& [strikes, hurts] = efforts.fighters[i];
        Cry(fighters[i].strikes, strikes, tick - static_cast<float>(strikes), 0);
        Cry(fighters[i].hurts, hurts, tick - static_cast<float>(hurts), k_pain);
    }
}

FighterVoices& AddFighterVoices(Platform::SceneObject& object)
{
    auto& voices = object.Add<FighterVoices>();
    const auto sound = [&object](const char* name) -> FighterVoices::Sound {
        return {name, object.AddChild(name).Add<Platform::AudioSource>()};
    };
    for (auto& voice : voices.fighters)
        voice = {{sound("Strikes"), sound("StrikesOther")}, {sound("Hurts"), sound("HurtsOther")}};
    return voices;
}

std::string VoiceOf(const std::string& avatar)
{
    constexpr std::array k_fighters{"Heron", "Anvil", "Lantern", "Thorn", "Ember"};
    const std::string id = AvatarIdOf(avatar);
    for (std::size_t i = 0; i < k_fighters.size(); ++i)
        if (id == "DefaultAvatar" + std::to_string(i))
            return k_fighters[i];
    return "Lantern";
}

} // namespace ZUB
