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

// From the bottom to the top.
using Screens = IObservableScreenStackModel::Screens;

// Neighbours on the screen stack that one presenter shows, and what their host tells it.
struct ShownScreens
{
    SharedValue<Screens> screens; // null once they have left the stack
    SharedValue<bool> shouldDispose;
    SharedValue<ViewTransition> transition;
    std::shared_ptr<Platform::Scope> scope;      // the host's: click sound, contents, shared widgets
    Platform::Ref<Platform::SceneObject> parent; // of what is shown
};

// One row in a host's table: which screens it shows together, and how.
//
//     {Keys<SettingsScreen>(), ViewTransition::Right, Show<k_settings>}
struct PresenterExtension
{
    // Builds the view. It ends once the result is true after shouldDispose has turned true; null stands for "at once".
    using Present =
        std::function<SharedValue<bool>(Propagator::NodeGroupComposer& composer, const ShownScreens& shown)>;

    std::vector<Platform::TypeId> keys;
    ViewTransition transition = ViewTransition::None;
    Present present;
    int index = 0; // from left to right, for Horizontal

    bool CanHandle(const IScreenInstanceData& screen) const;
};

template <typename... TScreens>
std::vector<Platform::TypeId> Keys()
{
    return {Platform::TypeId::Of<TScreens>()...};
}

// Makes an instance of the template, whose class has Present(composer, shown).
template <const auto& source>
SharedValue<bool> Show(Propagator::NodeGroupComposer& composer, const ShownScreens& shown)
{
    return Instantiate(composer, source, *shown.parent).Present(composer, shown);
}

// All screens of a table, for the row that leads to its host.
std::vector<Platform::TypeId> KeysOf(std::span<const PresenterExtension> extensions);

// Shows those screens of a host that can be seen: the top run of neighbours that belong to one row, and beneath an
// overlay also the nearest opaque one. What leaves stays until its exit is over, and is the same object if it is called
// back before. Overlays have a parent of their own where the host's widgets lie between them and the other screens.
void PresentScreens(
    Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
    std::vector<PresenterExtension> extensions, const std::shared_ptr<Platform::Scope>& scope,
    const Platform::Ref<Platform::SceneObject>& parent, const Platform::Ref<Platform::SceneObject>& overlayParent = {});

} // namespace ZUB
