#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/ArrowController.h"
#include "views/widgets/CameraDraggerElement.h"
#include "views/widgets/RepeatButton.h"
#include "views/widgets/SimpleMessageUIView.h"
#include "views/widgets/Style.h"
#include "views/widgets/TextNumberProvider.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

// A target that the finger drags, and an arrow that follows it.
void AddChase(SceneObject& page)
{
    Plate& field = AddPanel(page, Top(560).Inset(Space::wide, 0), Surface::quiet);
    AddText(field, Top(80).Down(20), Type::small).SetText("Drag anywhere");
    SceneObject& arrow = field.Object().AddChild("Arrow", Centre(0, 0));
    SceneObject& target = field.Object().AddChild("Target", Centre(90, 90).Up(150).Right(260));
    AddPicture(target, Fill(), "Heart");

    auto& controller = arrow.Add<ArrowController>();
    SceneObject& turning = arrow.AddChild("Turning", Centre(0, 0));
    Plate& trail = AddPanel(
        turning, At({0.5F, 0.5F}, 0, 26), {.fill = Palette::gold, .line = Palette::ink, .lineWidth = Line::inner});
    trail.Object().SetPivot({1, 0.5F}); // grows to the left, where an unrotated arrow points
    controller.arrow = turning;
    controller.trail = trail;
    controller.target = target;

    field.Object().Add<CameraDraggerElement>().onDrag.Add([target = Ref<SceneObject>(target)](Vector2 movement) {
        target->SetAnchoredPosition(target->AnchoredPosition() + movement * Vector2{2.5F, -2.5F});
    });
}

// Counts up while its button is held.
void AddCounter(SceneObject& page)
{
    Text& count = AddText(page, At({1, 1}, 300, 160).Left(60).Down(610), Type::title);
    auto& provider = count.Object().Add<TextNumberProvider>();
    provider.SetFactor(1);
    const auto add = [provider = Ref(provider)] {
        ++provider->baseValue;
        provider->SetFactor(1);
    };
    RepeatButton& button = AddRepeatButton(page, At({0, 1}, 560, 160).Right(60).Down(610), Look::quiet, "Hold me");
    button.onHold.Add(add);
    button.onClick.Add(add);
}

void AddBanner(SceneObject& page)
{
    SceneObject& stage = page.AddChild("Banner", Top(300).Down(800));
    Text& word = AddText(stage, Fill(), Type::shout);
    word.SetText("FIGHT!");
    word.SetColor(Palette::gold);
    word.SetOutline(16, Palette::ink);
    auto& view = stage.Add<SimpleMessageUIView>();
    Sequence& animation = view.animations.emplace("Fight", Sequence(stage)).first->second;
    animation.Append([word = Ref(word)] { word->Object().SetLocalScale(3); })
        .Append(Tween(word, k_colorAlpha, 1, 0.01F))
        .Insert(0, Tween(word.Object(), k_scale, {1, 1, 1}, 0.25F).Easing(Ease::OutBack));
    AddButton(page, Top(Space::touch).Inset(230, 0).Down(1120), Look::primary, "Again", [view = Ref(view)] {
        view->ShowMessage("Fight");
    });
}

} // namespace

void BuildSmall(SceneObject& page)
{
    AddChase(page);
    AddCounter(page);
    AddBanner(page);
    AddLoading(page, At({0.5F, 0}, 220, 40).Up(100));
}

} // namespace Gallery
