#pragma once

#include "framework/messaging/SettingsTypes.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

class IMessageBusSubscriber;

class IAudioConfig
{
public:
    virtual ~IAudioConfig() = default;
    // Mutes all sound, whatever the settings say, until every handle that this has returned is disposed.
    [[nodiscard]] virtual Platform::DisposableHandle RequestTemporaryMute() = 0;
};

class IObservableAudioConfig
{
public:
    virtual ~IObservableAudioConfig() = default;
    virtual const SharedValue<bool>& IsMusicMuted() const = 0;
    virtual const SharedValue<int>& MusicVolume() const = 0; // in percent
    virtual const SharedValue<bool>& IsEffectsMuted() const = 0;
    virtual const SharedValue<int>& EffectsVolume() const = 0; // in percent
    // The effective volume, 0 to 1; 0 when muted.
    virtual const SharedValue<float>& FinalMusicVolume() const = 0;
    virtual const SharedValue<float>& FinalEffectsVolume() const = 0;
};

// The volumes of music and effects. Follows SetVolumeMessage and ToggleMuteMessage, and is kept in the preferences.
class AudioConfig final : public Propagator::ModelBase,
                          public IAudioConfig,
                          public IObservableAudioConfig,
                          public std::enable_shared_from_this<AudioConfig>
{
public:
    static constexpr int k_maxVolume = 100;

    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, IMessageBusSubscriber, Platform::IPreferences>;
    AudioConfig(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus,
        Platform::IPreferences& preferences);

    Platform::DisposableHandle RequestTemporaryMute() override;

    const SharedValue<bool>& IsMusicMuted() const override { return _music.isMuted.Value(); }
    const SharedValue<int>& MusicVolume() const override { return _music.volume.Value(); }
    const SharedValue<bool>& IsEffectsMuted() const override { return _effects.isMuted.Value(); }
    const SharedValue<int>& EffectsVolume() const override { return _effects.volume.Value(); }
    const SharedValue<float>& FinalMusicVolume() const override { return _music.finalVolume.Value(); }
    const SharedValue<float>& FinalEffectsVolume() const override { return _effects.finalVolume.Value(); }

private:
    struct Channel
    {
        Channel(AudioConfig& model, const char* mutedKey, const char* volumeKey, int initialVolume);

        const char* mutedKey;
        const char* volumeKey;
        Field<bool> isMuted;
        Field<int> volume;
        Field<float> finalVolume;
    };

    Channel* Find(VolumeType type); // null for an unknown type
    void ToggleMute(VolumeType type);
    void SetVolume(VolumeType type, int volume);
    void Update(Channel& channel);
    void ChangeTemporaryMutes(int change);

    Platform::IPreferences& _preferences;
    int _temporaryMutes = 0;
    Channel _music;
    Channel _effects;
};

} // namespace ZUB
