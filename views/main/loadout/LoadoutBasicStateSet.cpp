#include "views/main/loadout/LoadoutBasicStateSet.h"

#include "framework/messaging/LoadoutMessages.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "views/binding/ObservableModel.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/elements/Card.h"
#include "views/framework/Instances.h"
#include "views/main/loadout/PopupMenu.h"
#include "views/main/loadout/UnknownItem.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr Vector2 k_needed{190, 266}; // size of a required card
constexpr float k_step = k_needed.x + 20;

} // namespace

std::vector<std::string> RequirementsOf(const IObservableTitleCatalog& catalog, const std::string& basicStateSet)
{
    if (const CatalogBasicStateSet* const found = catalog.BasicStateSets().Find(basicStateSet))
        return found->requirements;
    LogUnknownItem(basicStateSet);
    return {};
}

void LoadoutBasicStateSetPresenter::Present(
    NodeGroupComposer& composer, const std::string& itemId, const LoadoutBasicStateSetInput& input, Scope& resolver)
{
    clickSFX = resolver.TryResolve<GenericClickSFX>();
    basicStateSetItemId = itemId;
    Object().SetName("Move set " + itemId);
    PresentTransition(composer, Object(), Object().Find<CanvasGroup>(), input.shouldFadeOut, input.parent, 0.3F);

    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(input.model, composer));
    const auto moveSet = resolver.Resolve<IAssetLoaderCreator<BasicStateSetMetagameViewData>>()->LoadAsset(
        composer, ConstantValue::Create(itemId));
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto loaded = GetValue(subscriptions, moveSet);
        if (view)
            view->name->SetString(OrEmpty(loaded).displayName);
    });
    PresentRequirements(composer, input, resolver);
}

void LoadoutBasicStateSetPresenter::PresentRequirements(
    NodeGroupComposer& composer, const LoadoutBasicStateSetInput& input, Scope& resolver)
{
    const auto itemCatalog = ModelOf<IObservableTitleCatalog>(input.model, composer);
    const auto playerInventory = ModelOf<IObservablePlayerInventory>(input.model, composer);
    // The required cards, missing ones first. Empty once the player owns all.
    const auto listed = composer.ReactiveProperty(MakeSharedList(std::vector<std::string>()));
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto catalog = GetValue(subscriptions, itemCatalog);
        const auto inventory = GetValue(subscriptions, playerInventory);
        if (!catalog || !inventory || !view)
            return;
        const auto owned = GetValue(subscriptions, inventory->Cards());
        const auto requirements = RequirementsOf(*catalog, view->basicStateSetItemId);
        const auto isMissing = [&](const std::string& card) { return std::ranges::find(*owned, card) == owned->end(); };
        const bool isAvailable = std::ranges::none_of(requirements, isMissing);
        std::vector<std::string> cards;
        if (!isAvailable)
            for (const bool missing : {true, false})
                std::ranges::copy_if(requirements, std::back_inserter(cards), [&](const std::string& card) {
                    return isMissing(card) == missing;
                });
        view->SetAvailable(isAvailable, static_cast<int>(cards.size()));
        listed->SetValue(MakeSharedList(std::move(cards)));
    });
    const auto cards = composer.Convert(listed);
    composer.SingleFactoryNode(cards, [=, view = Ref(*this), &resolver](NodeGroupComposer& child, const auto& list) {
        const auto inventory = playerInventory->GetSilently();
        for (std::size_t i = 0; view && inventory && i < list->size(); ++i)
        {
            const std::string& card = (*list)[i];
            SceneObject& slot = view->requirementsRoot->AddChild(
                "Slot", At({1, 0.5F}, k_needed.x, k_needed.y).Left(k_step * static_cast<float>(list->size() - 1 - i)));
            child.RegisterOnDispose([slot = Ref(slot)] { Destroy(slot); });
            const bool isMissing = !inventory->Cards()->GetSilently(card);
            Instantiate(k_card, slot)
                .Present(child, {ConstantValue::Create(card), ConstantValue::Create(isMissing)}, resolver);
        }
    });
}

void LoadoutBasicStateSetPresenter::SetAvailable(bool isAvailable, int cards)
{
    Text& title = *name->Object().Find<Text>();
    title.SetWraps(!isAvailable);
    if (isAvailable)
    {
        titleBackground->SetStyle(Surface::chosen);
        Top(k_unlockedHeight - 40).Down(20).Apply(titleBackground->Object());
        Fill().Inset(110, 0).Left(50).Apply(title.Object());
        At({1, 0.5F}, 100, 100).Left(50).Apply(*menuRoot);
    }
    else // the name is in the upper part, with room for two lines, and the lock at the lower left
    {
        titleBackground->SetStyle(
            {.fill = Palette::Hex(0x0E454C),
             .line = Palette::ink,
             .ink = Palette::bone,
             .lineWidth = Line::touch,
             .cut = 28});
        Fill().Inset(0, 20).Apply(titleBackground->Object());
        const float width = -100 - k_step * static_cast<float>(cards);
        Place{{0, 1}, {1, 1}, {0, 1}, {50, -26}, {width, 160}}.Apply(title.Object());
        At({0, 0}, 100, 100).Right(40).Up(26).Apply(*menuRoot);
    }
    title.SetColor(titleBackground->GetStyle().ink);
    menuButton->SetActive(isAvailable);
    lockedMenuButton->SetActive(!isAvailable);
}

void LoadoutBasicStateSetPresenter::BasicStateSetClicked()
{
    Click();
    Publish(BasicStateSetClickedMessage{basicStateSetItemId, menuRoot->WorldPosition().XY()});
}

LoadoutBasicStateSetPresenter& BuildLoadoutBasicStateSet(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Canvas>();
    root.Add<CanvasGroup>();
    root.Add<Touchable>();
    auto& view = root.Add<LoadoutBasicStateSetPresenter>();
    root.Add<Button>().onClick.Add(Call<&LoadoutBasicStateSetPresenter::BasicStateSetClicked>(view));

    Plate& title = AddPanel(root, Fill());
    title.SetTakesTouches(false);
    view.titleBackground = title;
    Text& name = AddText(title, Fill(), Type::heading.Left());
    name.SetSmallestSize(Type::small.size);
    view.name = Localized(name);
    view.menuRoot = title.Object().AddChild("Menu", Fill());
    SceneObject& dots = view.menuRoot->AddChild("More", Fill());
    AddMoreDots(dots);
    view.menuButton = dots;
    view.lockedMenuButton = AddPicture(*view.menuRoot, Centre(84, 84), "Lock");
    view.requirementsRoot = root.AddChild("Requirements", Fill().Inset(40, 0));
    view.SetAvailable(true, 0);
    return view;
}

} // namespace ZUB
