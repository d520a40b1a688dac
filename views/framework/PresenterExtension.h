#pragma once

#include "framework/screens/ScreenStackModel.h"
#include "views/framework/Instances.h"
#include "views/framework/ViewTransition.h"

#include <functional>
#include <memory>
#include <span>
#include <vector>

namespace ZUB
{

// The screens of a stack, from bottom to top.
using Screens = IObservableScreenStackModel::Screens;

// Adjacent screens of the stack that one presenter shows, and what its host, the view around it, passes to it.
struct ShownScreens
{
    SharedValue<Screens> screens; // null once they have left the stack
    SharedValue<bool> shouldDispose;
    SharedValue<ViewTransition> transition;
    std::shared_ptr<Platform::Scope> scope;      // the host's scope: click sound, contents, shared widgets
    Platform::Ref<Platform::SceneObject> parent; // the view's parent
};

// One row in a host's table: a view, the screens that it shows, and the transition with which it enters.
//
//     {Keys<SettingsScreen>(), ViewTransition::Right, Show<k_settings>}
struct PresenterExtension
{
    // Builds the view. After shouldDispose turns true, the view is kept until the returned value turns true. If null
    // was returned, the view is destroyed immediately.
    using Present =
        std::function<SharedValue<bool>(Propagator::NodeGroupComposer& composer, const ShownScreens& shown)>;

    std::vector<Platform::TypeId> keys;
    ViewTransition transition = ViewTransition::None;
    Present present;
    int index = 0; // position from left to right, for ViewTransition::Horizontal

    bool CanHandle(const IScreenInstanceData& screen) const;
};

template <typename... TScreens>
std::vector<Platform::TypeId> Keys()
{
    return {Platform::TypeId::Of<TScreens>()...};
}

// Instantiates the template, and calls Present(composer, shown) on the new component.
template <const auto& source>
SharedValue<bool> Show(Propagator::NodeGroupComposer& composer, const ShownScreens& shown)
{
    return Instantiate(composer, source, *shown.parent).Present(composer, shown);
}

// The keys of all screens in a host's table. The table that contains the host itself lists them as the host's keys.
std::vector<Platform::TypeId> KeysOf(std::span<const PresenterExtension> extensions);

// Shows the visible screens of a host: the topmost run of adjacent screens that belong to one row and, beneath an
// overlay, the nearest opaque run. A leaving view lives until its exit transition is over, and is reused if its screens
// come back before that. Pass overlayParent if the host's widgets are drawn between overlays and the other screens.
void PresentScreens(
    Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
    std::vector<PresenterExtension> extensions, const std::shared_ptr<Platform::Scope>& scope,
    const Platform::Ref<Platform::SceneObject>& parent, const Platform::Ref<Platform::SceneObject>& overlayParent = {});

} // namespace ZUB
