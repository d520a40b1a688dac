#pragma once

#include "platform/container/Inject.h"
#include "platform/reactive/CompositeDisposable.h"
#include "propagator/NodeGraph.h"
#include "views/framework/PresenterExtension.h"
#include "views/framework/RootPresenter.h"
#include "views/framework/ViewPriorityInterval.h"

#include <functional>
#include <memory>
#include <vector>

namespace ZUB
{

// What the app passes to AppView: its scenes, shared services and preloaded content.
struct ViewSettings
{
    std::vector<PresenterExtension> scenes; // the splash first, because it also shows dialogs without a screen below
    std::vector<std::function<void(Platform::ScopeBuilder&)>> registrations; // services that all views share
    std::vector<KeepAvatar> avatars{}; // keep the player's avatar loaded, so that no screen waits for it
    // Keeps content loaded from the start on, whatever scene is shown.
    void (*keepContent)(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens, Platform::Scope& scope) = nullptr;
};

// The root of all views: everything that the player sees belongs to this object.
class AppView final : public Platform::IDisposable
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Platform::Scope, IObservableScreenStackModel, ViewSettings, ViewPriorityInterval>;
    AppView(
        Propagator::NodeGraph& nodeGraph, Platform::Scope& scope, const IObservableScreenStackModel& screenStack,
        const ViewSettings& settings, ViewPriorityInterval interval);

    void Dispose() override { _disposables.Dispose(); }

private:
    Platform::CompositeDisposable _disposables;
};

// For the root scope, which must be ended with Close. The views are created before the scope's entry points start.
void RegisterViews(Platform::ScopeBuilder& builder, ViewSettings settings);

} // namespace ZUB
