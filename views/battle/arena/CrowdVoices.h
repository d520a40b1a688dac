#pragma once

#include "platform/audio/AudioSource.h"
#include "views/battle/ArenaPicture.h"

#include <array>

namespace ZUB
{

// The sounds of the crowd: a murmur that grows louder with the fight, applause, and occasional cries.
class CrowdVoices final : public Platform::Component
{
public:
    struct Sound
    {
        const char* clip;
        Platform::Ref<Platform::AudioSource> source; // silent until it has its clip
    };
    std::array<Sound, 7> sounds;
    bool isSmall = false; // a few guests in a hall, who keep quiet

    void Follow(float tick, const Accent& accent);

protected:
    void OnUpdate() override;

private:
    void Cry(float tick, const CrowdExcitement& crowdExcitement);

    float _heat = 0;
    bool _isOver = false;
    float _sinceEnd = 0; // seconds
    float _loudness = 0; // 0 to 1, like _applause
    float _applause = 0;
    int _criedAt = 0; // the cryTick of the last cry
};

CrowdVoices& AddCrowdVoices(Platform::SceneObject& people, bool isSmall);

} // namespace ZUB
