#pragma once

#include "platform/audio/AudioSource.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// A sound that starts once, even if its first tick is simulated again. It fades out if that tick was mispredicted.
class SoundEntityViewElement final : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    Platform::Ref<Platform::AudioSource> audioSource;
    std::vector<std::shared_ptr<const Platform::AudioClip>> clips; // one of them is played, chosen at random
    float volume = 1;
    float fadeOutTime = 0.1F; // seconds

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    void ReleaseControl() override;
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override;

private:
    void Play();

    bool _started = false; // not rolled back
    bool _isRequested = false;
    bool _isReleased = false;
    bool _snapshotIsRequested = false;
    bool _snapshotIsReleased = false;
};

} // namespace ZUB
