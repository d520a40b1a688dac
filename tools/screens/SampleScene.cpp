#include "tools/screens/SampleScene.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/Screens.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "views/common/Dialog.h"
#include "views/common/SceneCanvas.h"
#include "views/framework/SceneLoader.h"
#include "views/framework/ScreenPresenter.h"
#include "views/framework/WidgetTransition.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Style.h"

#include <array>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

struct BadgeInput
{
    SharedValue<Slot> slot;
    SharedValue<int> tab;
};

struct Tab
{
    const char* title;
    const char* picture;
    Color ground;
    Color rays;
    Place slot; // for the badge
};
constexpr std::array k_tabs = {
    Tab{"Store", "Coin", Palette::gold, Palette::amber, Centre(220, 220).Up(330)},
    Tab{"Loadout", "Anvil", Palette::mint, Palette::pine, Centre(420, 420)},
    Tab{"Home", "Fang", Palette::chili, Palette::ember, Centre(560, 560).Up(60)},
    Tab{"Friends", "Heart", Palette::sky, Palette::deep, Centre(240, 240).Left(300).Up(320)},
    Tab{"Rankings", "Trophy", Palette::haze, Palette::dusk, Centre(240, 240).Right(300).Up(320)},
};

class TabPresenter final : public ScreenPresenter
{
public:
    int tab = 0;

protected:
    void OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen) override
    {
        screen.Request(composer, BadgeInput{ConstantValue::Create(Slot(slots.front())), ConstantValue::Create(tab)});
    }
};

template <int number>
TabPresenter& BuildTab(SceneObject& root)
{
    const Tab& tab = k_tabs[number];
    auto& view = AddScreen<TabPresenter>(root);
    view.tab = number;
    root.Add<Mask>();
    AddPicture(view, Fill()).SetColor(tab.ground);
    root.AddChild("Rays", Centre(3600, 3600)).Add<Burst>().SetColor(tab.rays);
    AddText(
        AddPanel(view, At({0, 1}, 760, 140).Left(90).Down(48), Surface::chili), Fill().Inset(130, 0),
        Type::title.Left())
        .SetText(tab.title);
    view.slots = {root.AddChild("Slot", tab.slot)};
    LabelOf(AddButton(
                view, Bottom(Space::touch).Inset(180, 0).Up(260), Look::primary, "", Publish<StartFightMessage>(view)))
        .SetText("Fight");
    return view;
}
template <int number>
constexpr Template<TabPresenter> k_tab{k_tabs[number].title, BuildTab<number>};

template <int number, typename... TScreens>
PresenterExtension TabExtension()
{
    return {Keys<TScreens...>(), ViewTransition::Horizontal, Show<k_tab<number>>, number};
}

ScreenPresenter& BuildOverlay(SceneObject& root)
{
    auto& view = AddScreen<ScreenPresenter>(root);
    view.content = root.AddChild("Content", Centre(860, 700));
    SceneObject& panel = AddPanel(*view.content, Fill());
    AddText(panel, Top(160), Type::title).SetText("Sound");
    AddText(panel, Centre(700, 200), Type::body).SetText("An overlay: the tab below stays.");
    LabelOf(AddButton(panel, Bottom(Space::touch).Inset(120, 0).Up(60), Look::quiet, "", Publish<BackMessage>(view)))
        .SetText("Close");
    return view;
}
constexpr Template<ScreenPresenter> k_overlay{"Overlay", BuildOverlay};

class Badge : public Component
{
public:
    Ref<Image> picture;
};
Badge& BuildBadge(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Canvas>();
    auto& badge = root.Add<Badge>();
    Plate& plate = AddPanel(root, Fill());
    badge.picture = AddPicture(plate, Fill().Inset(40, 40));
    return badge;
}
constexpr Template<Badge> k_badge{"Badge", BuildBadge};

std::vector<PresenterExtension> Rows()
{
    return {
        TabExtension<0, StoreScreen>(),
        TabExtension<1, DeckInventoryScreen>(),
        TabExtension<2, HomeScreen>(),
        TabExtension<3, FriendsListScreen>(),
        TabExtension<4, LeaderboardScreen>(),
        {Keys<AudioSettingsScreen>(), ViewTransition::Overlay, Show<k_overlay>},
        {Keys<OptionsDialogScreen>(), ViewTransition::None, Show<k_dialog>}};
}

class SamplePresenter final : public ScenePresenter
{
public:
    void Present(
        NodeGroupComposer& composer, const SharedValue<Screens>& screens, const std::shared_ptr<Scope>& scope) override
    {
        const WidgetChannel<BadgeInput> badges(composer);
        const auto shared =
            scope->CreateChild("Sample", [&](Scope&, ScopeBuilder& builder) { builder.RegisterInstance(badges); });
        PresentScreens(composer, screens, Rows(), shared, Object());
        badges.Show(composer, [](NodeGroupComposer& child, const auto& input) {
            const Ref badge = Instantiate(child, k_badge);
            const auto tab = Follow(child, input, &BadgeInput::tab);
            child.FunctionNode(
                [=] {
                    badge->picture->SetSprite(SpriteOf(k_tabs[static_cast<std::size_t>(tab->GetSilently())].picture));
                },
                tab);
            PresentTransition(child, badge, {}, ConstantValue::False(), Follow(child, input, &BadgeInput::slot), 0.3F);
        });
    }
};

} // namespace

void BuildSample(Scene& scene) { AddSceneCanvas(scene, "Sample").Add<SamplePresenter>(); }

PresenterExtension SampleExtension()
{
    return {KeysOf(Rows()), ViewTransition::Cover, ShowScene(std::string(k_sampleScene.name))};
}

} // namespace ZUB
