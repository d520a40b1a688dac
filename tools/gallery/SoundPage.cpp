#include "platform/audio/AudioMixer.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/Slider.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Sounds.h"
#include "views/widgets/Style.h"

#include <cmath>

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

void AddVolume(SceneObject& panel, float down, const char* name, const char* parameter)
{
    AddText(panel, At({0, 1}, 260, 110).Right(50).Down(down), Type::heading.Left(), name);
    Text& percent = AddText(panel, At({1, 1}, 150, 110).Left(40).Down(down), Type::strong);
    Slider& slider = AddSlider(panel, Top(110).Down(down));
    slider.Object().SetOffsets({280, slider.Object().OffsetMin().y}, {-200, slider.Object().OffsetMax().y});
    slider.SetRange(0, 100);
    slider.SetWholeNumbers(true);
    slider.onValueChanged.Add([percent = Ref<Text>(percent), parameter](float value) {
        percent->SetText(std::to_string(static_cast<int>(value)) + "%");
        AudioMixer::Current().SetParameter(parameter, 20 * std::log10(std::max(value / 100, 0.0001F)));
    });
    slider.SetValue(80);
}

} // namespace

void BuildSound(SceneObject& page)
{
    Plate& volumes = AddPanel(page, Top(440).Inset(Space::wide, 0).Down(10));
    AddVolume(volumes, 30, "Music", "MusicVolume");
    AddVolume(volumes, 150, "Effects", "EffectsVolume");

    AudioSource& beat = AddSound(volumes, "MenuTheme");
    beat.SetGroup(AudioGroup::Music);
    beat.SetLoops(true);
    Button& play = AddButton(volumes, Bottom(120).Inset(60, 0).Up(34), Look::primary, "Play the beat");
    play.onClick.Add([beat = Ref<AudioSource>(beat), label = Ref(LabelOf(play))] {
        beat->IsPlaying() ? beat->Stop() : beat->Play();
        label->SetText(beat->IsPlaying() ? "Stop the beat" : "Play the beat");
    });

    auto& effects = AddGrid(page, Fill().Inset(Space::wide, 0), {476, 190}, {32, 36});
    effects.Object().SetOffsets({Space::wide, 0}, {-Space::wide, -520});
    for (const char* name : {"Click", "Refuse", "CardSlide", "Whoosh", "Hit", "Reward", "Gong", "KnockOut"})
    {
        Button& button = AddButton(effects, Look::quiet, name);
        Image& speaker = AddPicture(FaceOf(button), At({0, 0.5F}, 72, 72).Right(30), "Speaker");
        speaker.SetColor(Palette::ink);
        AudioSource& sound = AddSound(button, name);
        button.onClick.Add([sound = Ref<AudioSource>(sound), speaker = Ref<SceneObject>(speaker)] {
            sound->Play();
            speaker->SetLocalScale(1.5F);
            Tween(speaker, k_scale, {1, 1, 1}, 0.3F).Easing(Ease::OutBack);
        });
    }
}

} // namespace Gallery
