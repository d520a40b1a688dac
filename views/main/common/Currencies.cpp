#include "views/main/common/Currencies.h"

#include "framework/messaging/StoreMessages.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Image.h"
#include "platform/reactive/ReactiveProperty.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "services/Purchasing.h"
#include "views/binding/Bind.h"
#include "views/binding/PresentData.h"
#include "views/main/common/EdgePanel.h"
#include "views/main/common/FlyingDrops.h"
#include "views/variables/ViewContexts.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"
#include "views/widgets/UIFilledBar.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void CurrenciesView::OnCreate()
{
    _pendingXP = std::make_shared<ReactiveProperty<int>>(0);
    _initialCurrenciesPositionX = currenciesRoot->AnchoredPosition().x;
    levelUpText->Object().SetActive(false);
}

void CurrenciesView::OnDestroy()
{
    _pendingXP->Dispose();
    ViewBase::OnDestroy();
}

void CurrenciesView::AnimatePlayerXP(int xpAmount, bool isAnimated, Vector2 from)
{
    _pendingXP->SetValue(xpAmount);
    drops->Stop();
    if (isAnimated)
        drops->Fly(
            xpAmount, {from.x, from.y, 0}, xpDropTarget->WorldPosition(),
            [pending = _pendingXP](int, int share) { pending->SetValue(pending->Value() - share); });
}

void CurrenciesView::ReleasePlayerXP()
{
    if (!drops->IsFlying())
        _pendingXP->SetValue(0);
}

void CurrenciesView::ChangeState(State state)
{
    constexpr float k_seconds = 0.3F;
    const bool isNormal = state == State::Normal;
    const float scale = isNormal ? 1 : 0;
    const Vector2 anchor{isNormal ? 1 : 0.5F, 0.5F};
    Tween(playerRoot, k_scale, {scale, scale, scale}, k_seconds);
    Tween(currenciesRoot, k_anchoredX, isNormal ? _initialCurrenciesPositionX : 0, k_seconds);
    Tween(currenciesRoot, k_anchorMin, anchor, k_seconds);
    Tween(currenciesRoot, k_anchorMax, anchor, k_seconds);
}

void CurrenciesView::ShowAutoHideLevelUp(int level)
{
    if (level == 0 || level == _currentLevel)
        return;
    if (std::exchange(_currentLevel, level) == 0)
        return; // the initial level isn't a level-up
    _levelUp.Stop();
    xpText->Object().SetActive(false);
    levelUpText->Object().SetActive(true);
    levelUpText->Object().SetLocalScale(0);
    _levelUp = Sequence(levelUpText->Object());
    _levelUp.Append(Tween(levelUpText->Object(), k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutBack))
        .Wait(1)
        .Append(Tween(levelUpText->Object(), k_scale, {}, 0.2F))
        .Append([this] {
            xpText->Object().SetActive(true);
            levelUpText->Object().SetActive(false);
        });
    _levelUp.Play();
}

void CurrenciesView::SetShopOpen(bool isOpen)
{
    buyDrops->SetInteractive(isOpen);
    moreDrops->SetActive(isOpen);
}

void CurrenciesPresenter::Present(NodeGroupComposer& composer, const CurrenciesInput& input, Scope& resolver)
{
    view->clickSFX = resolver.TryResolve<GenericClickSFX>();
    composer.FunctionNode(
        [view = view, gain = input.xpAnimationData] {
            const auto [xp, isAnimated, from] = gain->GetSilently();
            if (!view)
                return;
            if (xp != 0)
                view->AnimatePlayerXP(xp, isAnimated, from);
            else
                view->ReleasePlayerXP();
        },
        input.xpAnimationData);
    const auto pendingXP = composer.Convert(view->PendingXP());
    PresentData(composer, view->Object().Find<DataSource>(), resolver, input.model, [&](ScopeBuilder& builder) {
        builder.RegisterInstance(CurrenciesAnimationData{pendingXP});
    });
    PresentEdgePanel(composer, view->panel, input.shouldHide, view->panel->Size().y * 1.5F);
    composer.FunctionNode(
        [view = view, shop = resolver.TryResolve<IPurchasing>()] {
            if (view && shop)
                view->SetShopOpen(shop->IsInitialized());
        },
        input.model); // checked again for each screen, because the shop may have opened
    composer.FunctionNode(
        [view = view, state = input.state] {
            if (view)
                view->ChangeState(state->GetSilently());
        },
        input.state);
    view->FollowPublisher(composer, input.messageBusPublisher);
}

namespace
{

constexpr float k_height = 148;
constexpr float k_pillHeight = 84;
constexpr float k_pillWidth = 290;

constexpr Plate::Style k_dark{
    .fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean};

void AddPlayer(SceneObject& panel, CurrenciesView& view)
{
    SceneObject& player = panel.AddChild("Player", At({0, 0.5F}, 410, k_pillHeight).Right(34));
    view.playerRoot = player;
    player.Add<Touchable>(); // blocks touches on the fighter behind it

    UIFilledBar& bar = AddBar(player, At({1, 0.5F}, 340, 66), Palette::mint);
    Bind<&UIFilledBar::SetNormalizedValue>(bar, "currencies-view.xpFactor");
    Plate& full = AddPanel(
        bar, Fill(),
        {.fill = Palette::mint, .line = Palette::ink, .ink = Palette::ink, .lineWidth = 0, .lean = k_lean});
    full.SetTakesTouches(false);
    BindInactive(full, "currencies-view.maxXP"); // shown at the highest level, where maxXP is 0
    const Place onBar = At({1, 0.5F}, 250, 66).Left(26);
    view.xpText = BindTexts(AddText(player, onBar, {Type::Face::Strong, 34}, "currencies.xp"), {"currencies-view"});
    view.xpText->SetOutline(4, Palette::ink);
    view.levelUpText = AddText(player, onBar, {Type::Face::Display, 46}, "currencies.level-up");
    view.levelUpText->SetOutline(4, Palette::ink);

    Plate& badge = AddPanel(
        player, At({0, 0.5F}, 104, 104),
        {.fill = Palette::gold,
         .gleam = Look::reward.gleam,
         .line = Palette::ink,
         .ink = Palette::ink,
         .lineWidth = Line::panel,
         .lean = k_lean});
    badge.SetTakesTouches(false);
    Text& level = AddText(badge, Fill().Inset(12, 0), {Type::Face::Display, 66});
    level.SetWraps(false);
    level.SetSmallestSize(Type::small.size);
    BindText(level, "currencies-view.displayLevel");
    Bind<int>(badge, "currencies-view.displayLevel", Call<&CurrenciesView::ShowAutoHideLevelUp>(view));
    view.xpDropTarget = badge;
}

// Adds a button, as high as the bar, that shows how much of a currency the player has. Returns the button's plus sign.
SceneObject& AddCurrency(
    SceneObject& row, const Place& place, const char* name, const char* picture, const char* path,
    std::function<void()> buy)
{
    SceneObject& object = row.AddChild(name, place);
    object.Add<Image>().SetColor({0, 0, 0, 0});
    object.Add<Button>().onClick.Add(std::move(buy));
    Plate& pill = AddPanel(object, {{0, 0.5F}, {1, 0.5F}, {0.5F, 0.5F}, {}, {-24, k_pillHeight}}, k_dark);
    pill.SetTakesTouches(false);
    AddPicture(pill, At({0, 0.5F}, 92, 92).Left(18), picture);
    Text& amount = AddText(pill, Fill().Inset(72, 0), {Type::Face::Display, 56});
    amount.SetWraps(false);
    amount.SetSmallestSize(Type::small.size);
    BindText(amount, path);
    Plate& more = AddPanel(
        pill, At({1, 0.5F}, 60, 60).Left(2),
        {.fill = Palette::mint, .line = Palette::ink, .ink = Palette::ink, .lineWidth = 0, .lean = k_lean});
    more.SetTakesTouches(false);
    AddPicture(more, Centre(36, 36), "Plus");
    return more.Object();
}

} // namespace

CurrenciesPresenter& BuildCurrencies(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<DataSource>();
    auto& presenter = root.Add<CurrenciesPresenter>();
    auto& view = root.Add<CurrenciesView>();
    presenter.view = view;
    SceneObject& panel = root.AddChild("Panel", Top(k_height));
    view.panel = panel;
    AddPlayer(panel, view);

    constexpr float k_currencies = 2 * k_pillWidth + 12;
    SceneObject& currencies = panel.AddChild(
        "Currencies", {{1, 0.5F}, {1, 0.5F}, {0.5F, 0.5F}, {-k_currencies / 2 - 14, 0}, {k_currencies, k_height}});
    view.currenciesRoot = currencies;
    AddCurrency(currencies, Left(k_pillWidth), "BuyCoins", "Coin", "player.sc", Publish<BuyCoinsMessage>(view));
    view.moreDrops =
        AddCurrency(currencies, Right(k_pillWidth), "BuyDrops", "Drop", "player.hc", Publish<BuyDropsMessage>(view));
    view.buyDrops = view.moreDrops->FindAbove<Button>();
    view.drops = AddFlyingDrops(root, "Bolt", 72);
    return presenter;
}

} // namespace ZUB
