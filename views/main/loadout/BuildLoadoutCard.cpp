#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "views/elements/Card.h"
#include "views/elements/RarityBorder.h"
#include "views/elements/ScaleToFit.h"
#include "views/main/loadout/LoadoutCard.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"
#include "views/widgets/UIFilledBar.h"

namespace ZUB
{

using namespace Platform;

namespace
{

// Adds the card's level and the bar with its collected copies, below the card's face.
void AddProgress(SceneObject& card, LoadoutCardPresenter& view)
{
    SceneObject& strip = card.AddChild("Progress", Bottom(76).Inset(16, 0).Up(8));
    Text& level = AddText(strip, Top(46), {Type::Face::Display, 50}, "card.level");
    level.SetColor(Palette::ink);
    level.SetWraps(false);
    view.level = Localized(level);
    view.amountScrollbarRoot = strip.AddChild("Copies", Bottom(28));
    UIFilledBar& bar = AddBar(*view.amountScrollbarRoot, Fill(), Palette::sky);
    view.amountScrollbar = bar;
    view.amountFill = bar.Object().Children().back()->Find<Plate>();
}

} // namespace

LoadoutCardPresenter& BuildLoadoutCard(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Canvas>();
    root.Add<CanvasGroup>();
    auto& view = root.Add<LoadoutCardPresenter>();
    SceneObject& menuRoot = root.AddChild("Menu", Fill());
    view.menuRoot = menuRoot;

    SceneObject& card = menuRoot.AddChild("Card", Fill());
    card.Add<Touchable>();
    auto& button = card.Add<Button>();
    button.onClick.Add(Call<&LoadoutCardPresenter::CardClicked>(view));
    button.onStateChanged.Add([card = Ref(card)](ControlState state, bool isAnimated) {
        const float scale = state == ControlState::Pressed ? 0.94F : 1;
        if (isAnimated)
            Tween(card, k_scale, {scale, scale, 1}, 0.1F);
    });
    view.button = button;

    constexpr Vector2 k_size{300, 486};
    constexpr float k_teeth = 9; // space for the border's jagged edge
    SceneObject& scaled =
        AddScaled(card, {k_size.x + 2 * k_teeth, k_size.y + 2 * k_teeth}).AddChild("Card", Centre(k_size.x, k_size.y));
    view.all = scaled.Add<CanvasGroup>();
    view.rarityBorder = AddRarityBorder(scaled);
    view.rarityBorder->Object().SetActive(false); // until the rarity is known
    view.cardPresenter = Instantiate(k_card, scaled.AddChild("Face", At({0.5F, 1}, 276, 386).Down(12)));
    AddProgress(scaled, view);
    return view;
}

} // namespace ZUB
