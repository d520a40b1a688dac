#include "player/settings/AudioConfig.h"

#include "framework/messaging/IMessageBusSubscriber.h"
#include "framework/messaging/SettingsMessages.h"
#include "platform/base/Preferences.h"

#include <algorithm>

namespace ZUB
{

namespace
{

// Clamps a volume, because a damaged preference might be played far too loud.
int InPercent(int volume) { return std::clamp(volume, 0, AudioConfig::k_maxVolume); }

} // namespace

AudioConfig::Channel::Channel(AudioConfig& model, const char* mutedKey, const char* volumeKey, int initialVolume)
    : mutedKey(mutedKey), volumeKey(volumeKey), isMuted(model, model._preferences.GetInt(mutedKey) == 1),
      volume(model, InPercent(model._preferences.GetInt(volumeKey, initialVolume))), finalVolume(model)
{}

AudioConfig::AudioConfig(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus,
    Platform::IPreferences& preferences)
    : ModelBase(nodeGraph, priorityInterval), _preferences(preferences),
      _music(*this, "IsMusicMuted", "MusicVolume", 60), _effects(*this, "IsEffectsMuted", "EffectsVolume", 100)
{
    Update(_music);
    Update(_effects);
    DisposableObjects().Add(
        bus.Subscribe<ToggleMuteMessage>([this](const auto& message) { ToggleMute(message.volumeType); }));
    DisposableObjects().Add(bus.Subscribe<SetVolumeMessage>(
        [this](const auto& message) { SetVolume(message.volumeType, message.volume); }));
}

Platform::DisposableHandle AudioConfig::RequestTemporaryMute()
{
    ChangeTemporaryMutes(1);
    return Platform::DisposableHandle([weak = weak_from_this()] {
        if (const auto model = weak.lock())
            model->ChangeTemporaryMutes(-1);
    });
}

void AudioConfig::ChangeTemporaryMutes(int change)
{
    _temporaryMutes += change;
    Update(_music);
    Update(_effects);
}

AudioConfig::Channel* AudioConfig::Find(VolumeType type)
{
    switch (type)
    {
    case VolumeType::Music:
        return &_music;
    case VolumeType::Effects:
        return &_effects;
    }
    return nullptr;
}

void AudioConfig::ToggleMute(VolumeType type)
{
    if (auto* channel = Find(type))
    {
        channel->isMuted.Set(!channel->isMuted.Get());
        Update(*channel);
        _preferences.SetInt(channel->mutedKey, channel->isMuted.Get() ? 1 : 0);
    }
}

void AudioConfig::SetVolume(VolumeType type, int volume)
{
    if (auto* channel = Find(type))
    {
        channel->volume.Set(InPercent(volume));
        Update(*channel);
        _preferences.SetInt(channel->volumeKey, channel->volume.Get());
    }
}

void AudioConfig::Update(Channel& channel)
{
    const bool isSilent = _temporaryMutes > 0 || channel.isMuted.Get();
    channel.finalVolume.Set(isSilent ? 0.0F : static_cast<float>(channel.volume.Get()) / 100.0F);
}

} // namespace ZUB
