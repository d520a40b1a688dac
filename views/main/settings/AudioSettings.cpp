#include "views/main/settings/AudioSettings.h"

#include "framework/messaging/SettingsMessages.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/ui/Slider.h"
#include "player/settings/AudioConfig.h"
#include "views/main/settings/SettingsOverlay.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void VolumeView::SetVolume(bool isMuted, int volume)
{
    enabledRoot->SetActive(!isMuted);
    disabledRoot->SetActive(isMuted);
    volumeSlider->SetValueWithoutNotify(static_cast<float>(volume));
    volumeText->SetText(std::to_string(isMuted ? 0 : volume) + "%");
}

void AudioSettingsPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto audio = screen.Model<IObservableAudioConfig>(composer);
    composer.SmartFunctionNode([=, row = musicVolume](auto& subscriptions) {
        if (const auto current = GetValue(subscriptions, audio); current && row)
            row->SetVolume(
                GetValue(subscriptions, current->IsMusicMuted()), GetValue(subscriptions, current->MusicVolume()));
    });
    composer.SmartFunctionNode([=, row = effectsVolume](auto& subscriptions) {
        if (const auto current = GetValue(subscriptions, audio); current && row)
            row->SetVolume(
                GetValue(subscriptions, current->IsEffectsMuted()), GetValue(subscriptions, current->EffectsVolume()));
    });
}

static VolumeView& AddVolume(SceneObject& panel, float top, ScreenPresenter& view, VolumeType type, const char* name)
{
    constexpr float k_button = 168;
    SceneObject& row = panel.AddChild(name, Top(200).Inset(Space::wide, 0).Down(top));
    auto& volume = row.Add<VolumeView>();
    Button& mute = AddButton(
        row, At({0, 0.5F}, k_button, Space::touch).Right(10), Look::quiet, "",
        Publish<ToggleMuteMessage>(view, {type}));
    mute.Object().SetName(std::string("ToggleMute ") + (type == VolumeType::Music ? "Music" : "Effects"));
    Image& heard = AddPicture(FaceOf(mute), Centre(96, 96), "Speaker");
    heard.SetColor(Palette::ink);
    volume.enabledRoot = heard;
    Image& muted = AddPicture(FaceOf(mute), Centre(96, 96), "Speaker");
    muted.SetColor(Palette::haze);
    AddPicture(muted, Centre(12, 124)).SetColor(Palette::ember);
    muted.Object().Children().back()->SetLocalRotation(Quaternion::FromDegrees({0, 0, 45}));
    volume.disabledRoot = muted;

    SceneObject& rest = row.AddChild("Volume", Fill());
    rest.SetOffsets({k_button + 48, 0}, {0, 0});
    AddText(rest, Top(80), {Type::Face::Strong, 48, TextAlign::Start}, name);
    volume.volumeText = AddText(rest, Top(80), {Type::Face::Strong, 48, TextAlign::End});
    Slider& slider = AddSlider(rest, Bottom(120));
    slider.SetWholeNumbers(true);
    slider.SetRange(0, AudioConfig::k_maxVolume);
    slider.onValueChanged.Add([view = Ref(view), type](float value) {
        if (view)
            view->Publish(SetVolumeMessage{type, static_cast<int>(value)});
    });
    volume.volumeSlider = slider;
    volume.SetVolume(false, 0);
    return volume;
}

AudioSettingsPresenter& BuildAudioSettings(SceneObject& root)
{
    auto& view = AddScreen<AudioSettingsPresenter>(root);
    Plate& panel = AddSettingsPanel(view, 600, "settings.sound");
    view.musicVolume = AddVolume(panel, 100, view, VolumeType::Music, "settings.music");
    view.effectsVolume = AddVolume(panel, 340, view, VolumeType::Effects, "settings.effects");
    return view;
}

} // namespace ZUB
