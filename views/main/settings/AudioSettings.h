#pragma once

#include "framework/messaging/SettingsTypes.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class Slider;
class Text;
} // namespace Platform

namespace ZUB
{

// A volume slider with a mute switch.
class VolumeView : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> enabledRoot;
    Platform::Ref<Platform::SceneObject> disabledRoot; // shown while muted
    Platform::Ref<Platform::Slider> volumeSlider;
    Platform::Ref<Platform::Text> volumeText;

    // Muting doesn't move the slider.
    void SetVolume(bool isMuted, int volume);
};

class AudioSettingsPresenter : public ScreenPresenter
{
public:
    Platform::Ref<VolumeView> musicVolume;
    Platform::Ref<VolumeView> effectsVolume;

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

AudioSettingsPresenter& BuildAudioSettings(Platform::SceneObject& root);
inline constexpr Platform::Template<AudioSettingsPresenter> k_audioSettings{"Audio settings", BuildAudioSettings};

} // namespace ZUB
