#pragma once

#include "platform/scene/Place.h"
#include "propagator/ValueExtensions.h"
#include "views/binding/DataSource.h"
#include "views/framework/PresenterExtension.h"
#include "views/framework/ScreenTransition.h"
#include "views/framework/ViewBase.h"
#include "views/framework/WidgetChannel.h"

#include <memory>
#include <string>
#include <utility>

namespace ZUB
{

using ScreenInstance = std::shared_ptr<const IScreenInstanceData>;

// The screen that a presenter shows, and its state.
struct PresentedScreen
{
    SharedValue<ScreenInstance> instance; // the topmost screen; keeps its last value while the screen leaves
    SharedValue<int> priority;            // decides which screen gets a shared widget; -1 while the screen leaves
    SharedValue<bool> shouldDispose;
    SharedValue<bool> shouldFadeOut;
    std::shared_ptr<Platform::Scope> scope; // the scope of the host, the view around this one
    SharedValue<Screens> screens = nullptr; // all screens of the presenter, if it hosts several

    // The model of type T from the screen's scope, or null.
    template <typename T>
    SharedValue<std::shared_ptr<T>> Model(Propagator::NodeGroupComposer& composer) const
    {
        return Propagator::SelectToValue(instance, composer, [](const ScreenInstance& current) {
            return current ? current->Container()->template TryResolve<T>() : nullptr;
        });
    }

    // Asks the host for a widget that its screens share.
    template <typename TInput>
    void Request(Propagator::NodeGroupComposer& composer, TInput input, std::string key = "Default") const
    {
        composer.SingleFactoryNode(
            priority, [channel = scope->Resolve<WidgetChannel<TInput>>(),
                       shared = std::make_shared<const TInput>(std::move(input)),
                       key = std::move(key)](Propagator::NodeGroupComposer& child, int current) {
                channel->Ask(child, shared, current, key);
            });
    }
};

// Base class of screens. A template builds the screen, and a row in a host's table shows it. Enters and leaves with the
// host's transition, connects the buttons to the click sound and the flow (ViewBase.h), and binds to the screen's
// models.
class ScreenPresenter : public ViewBase
{
public:
    Platform::Ref<Platform::SceneObject> content; // scaled when the screen pops up; may be null

    SharedValue<bool> Present(Propagator::NodeGroupComposer& composer, const ShownScreens& shown);

protected:
    // The transition with which the screen enters and leaves; by default the host's.
    virtual SharedValue<ViewTransition>
    ChooseTransition(Propagator::NodeGroupComposer& /*composer*/, const ShownScreens& shown)
    {
        return shown.transition;
    }
    // Registers what bindings can read in addition to the screen's models.
    virtual void ConfigureData(Propagator::NodeGroupComposer& /*composer*/, Platform::ScopeBuilder& /*builder*/) {}
    // Override this for what bindings can't do. Everything created with the composer is destroyed with the screen.
    virtual void OnPresent(Propagator::NodeGroupComposer& /*composer*/, const PresentedScreen& /*screen*/) {}
};

// Adds the presenter and the components that every screen needs. Call this first in a screen's template.
template <typename TPresenter>
TPresenter& AddScreen(Platform::SceneObject& root)
{
    Platform::Fill().Apply(root);
    root.Add<Platform::CanvasGroup>();
    root.Add<DataSource>();
    return root.Add<TPresenter>();
}

} // namespace ZUB
