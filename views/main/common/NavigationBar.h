#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/widgets/Plate.h"

#include <array>

namespace ZUB
{

// The tabs, from left to right.
enum class NavigationBarButtonType
{
    Store,
    Loadout,
    Fight,
    Friends,
    Rankings,
    Count
};

struct NavigationBarInput
{
    SharedValue<ScreenInstance> model; // the screen whose models the bar's bindings read
    SharedValue<NavigationBarButtonType> selectedButton;
    SharedValue<bool> shouldHide;
    SharedValue<std::shared_ptr<IMessageBusPublisher>> messageBusPublisher;
};

class NavigationBarButtonView : public Platform::Component
{
public:
    static constexpr float k_normalWidth = 200;
    static constexpr float k_selectedWidth = 300;

    NavigationBarButtonType buttonType = NavigationBarButtonType::Store;
    Platform::Ref<Plate> background;
    Platform::Ref<Platform::SceneObject> icon;
    Platform::Ref<Platform::SceneObject> label;

    // The selected tab grows, and the others make room for it.
    void SetSelectedButton(NavigationBarButtonType selected);
};

// The bar at the bottom of the menu: five tabs, one of which is selected.
class NavigationBarPresenter : public ViewBase
{
public:
    Platform::Ref<Platform::SceneObject> panel;
    std::array<Platform::Ref<NavigationBarButtonView>, static_cast<std::size_t>(NavigationBarButtonType::Count)>
        buttons;

    void Present(Propagator::NodeGroupComposer& composer, const NavigationBarInput& input, Platform::Scope& resolver);
};

NavigationBarPresenter& BuildNavigationBar(Platform::SceneObject& root);
inline constexpr Platform::Template<NavigationBarPresenter> k_navigationBar{"Navigation bar", BuildNavigationBar};

} // namespace ZUB
