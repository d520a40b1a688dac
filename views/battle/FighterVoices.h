#pragma once

#include "platform/audio/AudioSource.h"
#include "views/battle/Efforts.h"

#include <string>

namespace ZUB
{

// The breath that a heavy blow costs, whoever deals it and whoever takes it.
class FighterVoices final : public Platform::Component
{
public:
    struct Sound
    {
        const char* name = ""; // behind the fighter's
        Platform::Ref<Platform::AudioSource> source;
        int tick = -1000; // for which it was heard
    };
    struct Voice
    {
        std::array<Sound, 2> strikes;
        std::array<Sound, 2> hurts;
    };
    std::array<Voice, 2> fighters;

    void Follow(float tick, const Efforts& efforts);
};

FighterVoices& AddFighterVoices(Platform::SceneObject& object);

// The first part of the sounds' names. Avatars that players made have the voice of the one who wears a mask.
std::string VoiceOf(const std::string& avatar);

} // namespace ZUB
