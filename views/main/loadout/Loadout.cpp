#include "views/main/loadout/Loadout.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/screens/Screens.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "views/main/common/MenuBars.h"
#include "views/main/common/TabButtons.h"
#include "views/main/loadout/AddBasicStateSetToStyle.h"
#include "views/main/loadout/AddCardToDeck.h"
#include "views/main/loadout/DeckInventory.h"
#include "views/main/loadout/LoadoutBasicStateSet.h"
#include "views/main/loadout/LoadoutCard.h"
#include "views/main/loadout/LoadoutDeck.h"
#include "views/main/loadout/LoadoutStyle.h"
#include "views/main/loadout/StyleInventory.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <algorithm>
#include <map>
#include <vector>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

std::vector<PresenterExtension> Rows()
{
    return {
        {Keys<DeckInventoryScreen>(), ViewTransition::Left, Show<k_deckInventory>},
        {Keys<AddCardToDeckScreen>(), ViewTransition::Right, Show<k_addCardToDeck>},
        {Keys<StyleInventoryScreen>(), ViewTransition::Right, Show<k_styleInventory>},
        {Keys<AddBasicStateSetToStyleScreen>(), ViewTransition::Left, Show<k_addBasicStateSetToStyle>},
    };
}

} // namespace

std::vector<TypeId> LoadoutKeys() { return KeysOf(Rows()); }

void LoadoutPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    RequestMenuBars(composer, screen, NavigationBarButtonType::Loadout);
    PresentTabs(composer, screen);

    const WidgetChannel<LoadoutDeckInput> decks(composer);
    const WidgetChannel<LoadoutStyleInput> styles(composer);
    const WidgetChannel<LoadoutCardInput> cards(composer);
    const WidgetChannel<LoadoutBasicStateSetInput> moveSets(composer);
    const auto shared = screen.scope->CreateChild("Loadout", [&](Scope&, ScopeBuilder& builder) {
        builder.RegisterInstance(decks);
        builder.RegisterInstance(styles);
        builder.RegisterInstance(cards);
        builder.RegisterInstance(moveSets);
    });
    PresentScreens(composer, screen.screens, Rows(), shared, contentContainer);
    decks.Show(composer, [shared](NodeGroupComposer& child, const auto& input) {
        using Input = LoadoutDeckInput;
        Instantiate(child, k_loadoutDeck)
            .Present(
                child,
                {Follow(child, input, &Input::model), Follow(child, input, &Input::parent),
                 Follow(child, input, &Input::shouldFadeOut), Follow(child, input, &Input::shakeCards),
                 FollowLast(child, input, &Input::selectedCardItemId)},
                shared);
    });
    styles.Show(composer, [shared](NodeGroupComposer& child, const auto& input) {
        using Input = LoadoutStyleInput;
        Instantiate(child, k_loadoutStyle)
            .Present(
                child,
                {Follow(child, input, &Input::model), Follow(child, input, &Input::parent),
                 Follow(child, input, &Input::shouldFadeOut), Follow(child, input, &Input::shakeBasicStateSets)},
                shared);
    });
    cards.ShowEach(composer, [shared](NodeGroupComposer& child, const std::string& id, const auto& input) {
        using Input = LoadoutCardInput;
        Instantiate(child, k_loadoutCard)
            .Present(
                child, id,
                {Follow(child, input, &Input::model), Follow(child, input, &Input::parent),
                 Follow(child, input, &Input::shouldFadeOut), FollowLast(child, input, &Input::showMenu),
                 FollowLast(child, input, &Input::isInUse)},
                *shared);
    });
    moveSets.ShowEach(composer, [shared](NodeGroupComposer& child, const std::string& id, const auto& input) {
        using Input = LoadoutBasicStateSetInput;
        Instantiate(child, k_loadoutBasicStateSet)
            .Present(
                child, id,
                {Follow(child, input, &Input::model), Follow(child, input, &Input::parent),
                 Follow(child, input, &Input::shouldFadeOut)},
                *shared);
    });
}

// Animates the cards row by row while the screen slides in. When the player returns from a card, the screen doesn't
// slide, and the cards aren't animated.
void LoadoutPresenter::OnStart()
{
    constexpr float k_distance = 500;
    constexpr float k_seconds = 0.18F;
    constexpr float k_delay = 0.03F; // seconds between rows
    const float side = Object().AnchorMin().x;
    if (side == 0)
        return;
    std::map<int, std::vector<Ref<SceneObject>>> rows; // by height on the screen, from the top
    for (const auto* card : Object().FindAllBelow<LoadoutCardPresenter>())
        rows[-static_cast<int>(card->Object().WorldPosition().y)].push_back(card->menuRoot);
    float delay = 0;
    for (const auto& [y, cards] : rows)
    {
        for (const Ref<SceneObject>& card : cards)
        {
            card->SetAnchoredPosition({side * k_distance, 0});
            Tween(card, k_anchoredX, 0, k_seconds).After(delay);
        }
        delay = std::min(delay + k_delay, 4 * k_delay);
    }
}

void LoadoutPresenter::PresentTabs(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    composer.FunctionNode(
        [view = Ref(*this), top = screen.instance] {
            const auto current = top->GetSilently();
            if (!view || !current)
                return;
            const TypeId type = current->ControllerType();
            const bool isMove =
                type == TypeId::Of<StyleInventoryScreen>() || type == TypeId::Of<AddBasicStateSetToStyleScreen>();
            view->SetSelectedButton(isMove ? LoadoutTabType::Move : LoadoutTabType::Card);
        },
        screen.instance);
}

void LoadoutPresenter::SetSelectedButton(LoadoutTabType selected)
{
    constexpr Plate::Style k_normal{
        .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::panel, .lean = k_lean};
    ShowChosenTab(buttons, static_cast<std::size_t>(selected), k_normal);
}

LoadoutPresenter& BuildLoadout(SceneObject& root)
{
    constexpr float k_tabs = 116;
    auto& view = AddScreen<LoadoutPresenter>(root);
    root.Add<AreaColors>(Area::cards);
    AddBackdrop(root, Area::cards);
    SceneObject& background = root.AddChild("Background", Fill());
    background.Add<Touchable>();
    background.Add<Button>().onClick.Add(Publish<BackgroundClickedMessage>(view));
    SceneObject& safe = background.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};
    view.contentContainer = safe.AddChild(
        "Content",
        Fill().Inset(0, (k_barsAbove + k_barsBelow + k_tabs) / 2).Up((k_barsBelow + k_tabs - k_barsAbove) / 2));

    SceneObject& tabs = safe.AddChild("Tabs", At({0.5F, 0}, 1000, k_tabs).Up(k_barsBelow));
    const auto addTab = [&](float side, const char* name, const char* entry, const std::function<void()>& click) {
        Plate& tab = AddPanel(tabs, {{side / 2, 0}, {side / 2 + 0.5F, 1}, {0.5F, 0.5F}, {}, {10, 0}});
        tab.Object().SetName(name);
        tab.Object().Add<Button>().onClick.Add(click);
        tab.Object().AddChild("Reach", Fill().Inset(0, (k_tabs - Space::touch) / 2)).Add<Touchable>();
        Text& label = AddText(tab, Fill().Inset(40, 0), {Type::Face::Display, 56}, entry);
        label.SetWraps(false);
        label.SetSmallestSize(Type::small.size);
        return Ref(tab);
    };
    view.buttons = {
        addTab(0, "CardTab", "loadout.cards", Publish<OpenCardTabMessage>(view)),
        addTab(1, "MoveTab", "loadout.move-sets", Publish<OpenStyleTabMessage>(view))};
    return view;
}

} // namespace ZUB
