#include "views/main/loadout/LoadoutCard.h"

#include "framework/messaging/LoadoutMessages.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/ProgressionData.h"
#include "platform/container/Scope.h"
#include "platform/localization/LocalizedText.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/ScrollView.h"
#include "propagator/ValueConverter.h"
#include "views/binding/ObservableModel.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/elements/Card.h"
#include "views/elements/RarityBorder.h"
#include "views/framework/Instances.h"
#include "views/main/loadout/CardMenu.h"
#include "views/main/loadout/KeepInView.h"
#include "views/main/loadout/UnknownItem.h"
#include "views/widgets/Plate.h"
#include "views/widgets/Style.h"
#include "views/widgets/UIFilledBar.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_chosenScale = 1.1F;

// nullopt if the catalogue doesn't list the card, which then can't be upgraded.
std::optional<Rarity> RarityOf(const IObservableTitleCatalog& catalog, const std::string& cardItemId)
{
    if (const CatalogCard* card = catalog.Cards().Find(cardItemId))
        return card->rarity;
    LogUnknownItem(cardItemId);
    return {};
}

} // namespace

float CardProgress::CopiesProportion() const
{
    if (requiredAmount <= 0)
        return 0;
    return std::clamp(static_cast<float>(availableAmount) / static_cast<float>(requiredAmount), 0.0F, 1.0F);
}

SharedValue<CardProgress>
ProgressOf(NodeGroupComposer& composer, const SharedValue<ScreenInstance>& screen, const std::string& cardItemId)
{
    const auto titleData = ModelOf<IObservableTitleData>(screen, composer);
    const auto catalog = ModelOf<IObservableTitleCatalog>(screen, composer);
    const auto inventory = ModelOf<IObservablePlayerInventory>(screen, composer);
    const auto progress = composer.ReactiveProperty<CardProgress>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto title = GetValue(subscriptions, titleData);
        const auto items = GetValue(subscriptions, catalog);
        const auto owned = GetValue(subscriptions, inventory);
        if (!title || !items || !owned)
            return;
        const auto card = GetValue(subscriptions, owned->Cards(), cardItemId);
        CardProgress current;
        if (card)
        {
            current.level = card->level;
            current.availableAmount = card->AvailableAmount();
            if (const auto rarity = RarityOf(*items, cardItemId))
                if (const auto next = title->GetLevelUpRequirement(*rarity, card->level))
                {
                    current.requiredAmount = next->amount;
                    current.costToUpgrade = next->cost;
                }
        }
        progress->SetValue(current);
    });
    return composer.Convert(progress);
}

void LoadoutCardPresenter::Present(
    NodeGroupComposer& composer, const std::string& itemId, const LoadoutCardInput& input, Scope& resolver)
{
    clickSFX = resolver.TryResolve<GenericClickSFX>();
    cardItemId = itemId;
    button->Object().SetName("Card " + itemId);
    PresentTransition(composer, Object(), Object().Find<CanvasGroup>(), input.shouldFadeOut, input.parent, 0.3F);

    const auto progress = ProgressOf(composer, input.model, itemId);
    const auto publisher = ModelOf<IMessageBusPublisher>(input.model, composer);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const bool isOwned = GetValue(subscriptions, progress).level >= 0;
        const auto current = GetValue(subscriptions, publisher);
        if (!view)
            return;
        view->button->SetInteractive(isOwned);
        view->messageBusPublisher = isOwned ? current : nullptr;
    });
    PresentLook(composer, progress, resolver);
    PresentMenu(composer, progress, input);
}

void LoadoutCardPresenter::PresentLook(
    NodeGroupComposer& composer, const SharedValue<CardProgress>& progress, Scope& resolver)
{
    const auto id = ConstantValue::Create(cardItemId);
    const auto card = resolver.Resolve<IAssetLoaderCreator<CardMetagameViewData>>()->LoadAsset(composer, id);
    const auto isDisabled = SelectToValue(progress, composer, [](const CardProgress& of) { return of.level < 0; });
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            const auto loaded = card->GetSilently();
            if (!view || !loaded)
                return;
            constexpr float k_notOwned = 0.6F;
            const float light = isDisabled->GetSilently() ? k_notOwned : 1;
            view->all->SetTint({light, light, light, 1});
            view->rarityBorder->Object().SetActive(true);
            view->rarityBorder->SetRarity(*loaded->rarityViewData);
        },
        card, isDisabled);
    cardPresenter->Present(composer, {id, ConstantValue::False()}, resolver);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const CardProgress current = GetValue(subscriptions, progress);
        const auto loaded = GetValue(subscriptions, card);
        if (!view)
            return;
        view->level->Object().SetActive(current.level >= 0);
        view->level->Set("level", loaded ? loaded->GetDisplayCardLevel(current.level) : current.level);
        view->level->Refresh();
        view->amountScrollbar->SetNormalizedValue(current.CopiesProportion());
        Plate::Style style = view->amountFill->GetStyle();
        style.fill = current.IsUpgradable() ? Palette::mint : Palette::sky;
        view->amountFill->SetStyle(style);
    });
}

void LoadoutCardPresenter::PresentMenu(
    NodeGroupComposer& composer, const SharedValue<CardProgress>& progress, const LoadoutCardInput& input)
{
    composer.FunctionNode(
        [view = Ref(*this), showMenu = input.showMenu] {
            if (view)
                view->ShowMenu(showMenu->GetSilently());
        },
        input.showMenu);
    composer.SingleFactoryNode(
        input.showMenu, [=, view = Ref(*this), isInUse = input.isInUse](NodeGroupComposer& child) {
            if (!view)
                return;
            const Ref menu = Instantiate(child, k_cardMenu, *view->menuRoot);
            menu->clickSFX = view->clickSFX;
            menu->messageBusPublisher = view->messageBusPublisher;
            menu->cardItemId = view->cardItemId;
            child.SmartFunctionNode([=](auto& subscriptions) {
                const CardProgress current = GetValue(subscriptions, progress);
                const bool canBeRemoved = GetValue(subscriptions, isInUse);
                if (!menu)
                    return;
                menu->SetUpgradeCost(current.costToUpgrade, current.IsUpgradable());
                menu->SetIsInUse(canBeRemoved);
            });
            if (auto* list = view->menuRoot->FindAbove<ScrollView>())
                KeepChildInScrollViewPort(
                    *list, *view->menuRoot, Space::wide, CardMenuPresenter::k_height * k_chosenScale);
        });
}

void LoadoutCardPresenter::ShowMenu(bool isShown)
{
    amountScrollbarRoot->SetActive(!isShown);
    auto& layer = Object().FindOrAdd<WidgetLayer>();
    if (isShown)
        layer.SetRaised(true);
    const float scale = isShown ? k_chosenScale : 1;
    const TweenHandle growth = Tween(menuRoot, k_scale, {scale, scale, 1}, 0.3F);
    if (!isShown)
        growth.Then([layer = Ref(layer)] { layer->SetRaised(false); });
}

void LoadoutCardPresenter::CardClicked()
{
    if (!messageBusPublisher)
        return;
    Click();
    Publish(CardClickedMessage{cardItemId});
}

} // namespace ZUB
