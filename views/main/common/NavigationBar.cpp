#include "views/main/common/NavigationBar.h"

#include "framework/messaging/MenuMessages.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "views/binding/Bind.h"
#include "views/binding/PresentData.h"
#include "views/main/common/EdgePanel.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_height = 170;
constexpr float k_icon = 104;
constexpr float k_selectedIcon = 1.4F; // scale of the selected tab's icon
constexpr float k_iconY = 88;
constexpr float k_selectedIconY = 132; // sticks out of the bar

constexpr Plate::Style k_normal{
    .fill = Palette::dusk, .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::panel, .lean = k_lean};

} // namespace

void NavigationBarButtonView::SetSelectedButton(NavigationBarButtonType selected)
{
    const bool isSelected = selected == buttonType;
    background->SetStyle(isSelected ? Surface::chosen : k_normal);
    if (isSelected && !label->IsActive()) // the label appears after the icon has moved up
    {
        label->SetLocalScale({1, 0, 1});
        Tween(label, k_scale, {1, 1, 1}, 0.12F).After(0.1F);
    }
    label->SetActive(isSelected);
    if (isSelected)
        Object().MoveLast();
    Object().SetWidth(isSelected ? k_selectedWidth : k_normalWidth);
    const float shift = (k_selectedWidth - k_normalWidth) / 2;
    const float row = k_normalWidth * static_cast<float>(static_cast<int>(buttonType) - 2);
    Object().SetAnchoredPosition({row + (selected < buttonType ? shift : selected > buttonType ? -shift : 0), 0});

    const float scale = isSelected ? k_selectedIcon : 1;
    Tween(icon, k_scale, {scale, scale, 1}, 0.3F).Easing(Ease::OutBack, 3);
    Tween(icon, k_anchoredY, isSelected ? k_selectedIconY : k_iconY, 0.3F).Easing(Ease::OutBack, 3);
}

void NavigationBarPresenter::Present(NodeGroupComposer& composer, const NavigationBarInput& input, Scope& resolver)
{
    clickSFX = resolver.TryResolve<GenericClickSFX>();
    PresentEdgePanel(composer, panel, input.shouldHide, -1.6F * k_height);
    composer.FunctionNode(
        [view = Ref(*this), selected = input.selectedButton] {
            if (view)
                for (const auto& button : view->buttons)
                    button->SetSelectedButton(selected->GetSilently());
        },
        input.selectedButton);
    FollowPublisher(composer, input.messageBusPublisher);
    PresentData(composer, Object().Find<DataSource>(), resolver, input.model);
}

NavigationBarPresenter& BuildNavigationBar(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<DataSource>();
    auto& bar = root.Add<NavigationBarPresenter>();
    SceneObject& panel = root.AddChild("Panel", Bottom(k_height));
    bar.panel = panel;
    // The background also covers the area below the safe area.
    Image& ground = AddPicture(panel, {{0, 0}, {1, 1}, {0.5F, 1}, {}, {0, 400}});
    ground.SetColor(Palette::night);
    ground.SetTakesTouches(true); // blocks touches on what is behind it
    AddPicture(panel, Top(Line::touch)).SetColor(Palette::ink);

    // Scaled down a little, so that the outer tabs' edges are visible on the narrowest screen.
    SceneObject& row = panel.AddChild("Tabs", Centre(0, k_height));
    row.SetLocalScale(0.96F);
    struct Tab
    {
        const char* name;
        const char* picture;
        const char* entry;
        std::function<void()> click;
        const char* badgePath; // path of the value that shows the tab's badge, or null
    };
    const std::array<Tab, 5> tabs{{
        {"Store", "Store", "navigation.store", Publish<OpenStoreMessage>(bar), "store.hasDailyGift"},
        {"Loadout", "Cards", "navigation.loadout", Publish<OpenLoadoutMessage>(bar), nullptr},
        {"Home", "Glove", "navigation.fight", Publish<OpenHomeMessage>(bar), nullptr},
        {"Friends", "Friends", "navigation.friends", Publish<OpenFriendsListMessage>(bar), "friends.hasChallenge"},
        {"Rankings", "Trophy", "navigation.rankings", Publish<OpenRankingsMessage>(bar), nullptr},
    }};
    for (std::size_t i = 0; i < tabs.size(); ++i)
    {
        const Tab& tab = tabs[i];
        SceneObject& object = row.AddChild(tab.name, At({0.5F, 0}, NavigationBarButtonView::k_normalWidth, k_height));
        auto& view = object.Add<NavigationBarButtonView>();
        view.buttonType = static_cast<NavigationBarButtonType>(i);
        view.background = object.Add<Plate>();
        view.icon =
            AddPicture(object, {{0.5F, 0}, {0.5F, 0}, {0.5F, 0.5F}, {0, k_iconY}, {k_icon, k_icon}}, tab.picture);
        Text& label = AddText(object, Bottom(56).Up(10).Inset(20, 0), {Type::Face::Display, 46}, tab.entry);
        label.SetColor(Palette::ink);
        label.SetWraps(false);
        label.SetSmallestSize(Type::small.size);
        view.label = label;
        if (tab.badgePath)
        {
            Plate& dot = AddPanel(
                *view.icon, At({1, 1}, 36, 36),
                {.fill = Palette::chili, .line = Palette::ink, .ink = Palette::bone, .lean = k_lean});
            dot.SetTakesTouches(false);
            BindActive(dot.Object(), tab.badgePath);
        }
        object.Add<Button>().onClick.Add(tab.click);
        bar.buttons[i] = view;
    }
    return bar;
}

} // namespace ZUB
