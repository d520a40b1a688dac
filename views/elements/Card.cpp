#include "views/elements/Card.h"

#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/OrEmpty.h"
#include "views/elements/ScaleToFit.h"
#include "views/elements/StanceBand.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

namespace
{

void ShowSymbol(const Ref<Image>& image, const StanceViewData& stance)
{
    image->SetSprite(stance.symbol);
    image->Object().SetActive(stance.symbol && stance.color.a > 0);
}

} // namespace

void CardView::SetCardImage(std::shared_ptr<const Sprite> texture)
{
    cardImage->Object().SetActive(texture != nullptr);
    blank->Object().SetActive(texture == nullptr); // saves drawing it beneath the image
    cardImage->SetSprite(std::move(texture));
}

void CardView::SetName(std::shared_ptr<LocalizedString> name) { nameLocalizer->SetString(std::move(name)); }

void CardView::SetCost(int cost)
{
    costPlate->Object().SetActive(cost != 0);
    costField->SetText(cost == 0 ? "" : std::to_string(cost));
}

void CardView::SetInitialStance(const StanceViewData& stance)
{
    ShowSymbol(initialStanceSymbol, stance);
    stances->SetInitial(stance);
}

void CardView::SetFinalStance(const StanceViewData& stance)
{
    ShowSymbol(finalStanceSymbol, stance);
    stances->SetFinal(stance);
}

void CardView::SetDisabled(bool isDisabled)
{
    face->SetTint(isDisabled ? Color{0.3F, 0.3F, 0.3F, 1} : Color{1, 1, 1, 1});
    for (const auto& text : writing)
    {
        text->SetColor(isDisabled ? Palette::bone : Palette::ink);
        text->Object().Find<CanvasGroup>()->SetIgnoresParents(isDisabled);
    }
}

void CardPresenter::Present(Propagator::NodeGroupComposer& composer, const CardInput& input, Scope& resolver)
{
    const auto card = resolver.Resolve<IAssetLoaderCreator<CardBasicViewData>>()->LoadAsset(composer, input.cardId);
    composer.FunctionNode(
        [view = view, card] {
            if (!view)
                return;
            const auto loaded = card->GetSilently();
            const CardBasicViewData& data = OrEmpty(loaded);
            view->SetCardImage(data.texture);
            view->SetName(data.displayName);
            view->SetCost(data.cost);
            view->SetInitialStance(OrEmpty(data.initialStance));
            view->SetFinalStance(OrEmpty(data.finalStance));
        },
        card);
    composer.Parallel().SmartFunctionNode([view = view, disabled = input.disabled](auto& subscriptions) {
        if (view)
            view->SetDisabled(GetValue(subscriptions, disabled));
    });
}

CardPresenter& BuildCard(SceneObject& root)
{
    Fill().Apply(root);
    auto& view = root.Add<CardView>();
    SceneObject& scaled = AddScaled(root, {300, 420});
    view.face = scaled.Add<CanvasGroup>();

    constexpr Plate::Style k_frame{
        .fill = Palette::bone,
        .line = Palette::ink,
        .ink = Palette::ink,
        .shadow = {8, -10},
        .shadowColor = Palette::Hex(0x17101F, 0.6F)};
    Plate& frame = AddPanel(scaled, Fill(), k_frame);

    constexpr Place k_picture = Top(322).Inset(14, 0).Down(14);
    Image& back = AddPicture(frame, k_picture); // shown while there is no image
    back.SetColor(Palette::dusk);
    AddPicture(back, Centre(150, 150), "Fang").SetColor(Palette::haze);
    view.blank = back;
    view.cardImage = AddPicture(frame, k_picture);

    constexpr float k_patch = StanceBand::k_patch;
    SceneObject& stances = frame.Object().AddChild("Stances", Bottom(k_patch).Up(66));
    view.stances = stances.Add<StanceBand>();
    view.stances->SetTakesTouches(false);
    view.initialStanceSymbol = AddPicture(stances, At({0, 0.5F}, k_patch, 62));
    view.finalStanceSymbol = AddPicture(stances, At({1, 0.5F}, k_patch, 62));

    Text& name = AddText(frame, Bottom(60).Inset(8, 0).Up(12), {Type::Face::Display, 54});
    name.SetWraps(false);
    view.nameLocalizer = Localized(name);

    constexpr Plate::Style k_cost{.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lean = k_lean};
    Plate& cost = AddPanel(frame, At({0, 1}, 84, 84).Left(16).Up(16), k_cost);
    view.costPlate = cost;
    view.costField = AddText(cost, Fill(), Type::heading);
    view.writing = {name, view.costField};
    for (const auto& text : view.writing)
        text->Object().Add<CanvasGroup>();

    auto& presenter = root.Add<CardPresenter>();
    presenter.view = view;
    return presenter;
}

} // namespace ZUB
