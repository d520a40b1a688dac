#include "views/framework/AppView.h"

#include "platform/container/ScopeBuilder.h"
#include "propagator/NodeGroupComposer.h"
#include "views/content/AssetLoaderDatabase.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

AppView::AppView(
    NodeGraph& nodeGraph, Scope& scope, const IObservableScreenStackModel& screenStack, const ViewSettings& settings,
    ViewPriorityInterval interval)
{
    const auto views = scope.CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
        for (const auto& add : settings.registrations)
            add(builder);
    });
    AutoPriorityProvider provider(interval.priorityInterval);
    NodeGroupComposer composer(nodeGraph, provider, _disposables);
    RootPresenter& root = Instantiate(composer, k_rootPresenter);
    root.Object().SurviveSceneLoads();
    root.Present(composer, screenStack.ScreenStack(), settings.scenes, *views);
    root.KeepAvatars(composer, screenStack.ScreenStack(), settings.avatars, *views);
    if (settings.keepContent)
        settings.keepContent(composer, screenStack.ScreenStack(), *views);
}

void RegisterViews(ScopeBuilder& builder, ViewSettings settings)
{
    builder.RegisterInstance(std::move(settings));
    builder.RegisterInstance(ViewPriorityInterval());
    builder.RegisterInstance(AssetLoaderPriorityIntervals{PriorityBands::assetLoaders, PriorityBands::assetRequests});
    builder.Register<AppView>();
    builder.OnBuilt([](Scope& scope) { scope.Resolve<AppView>(); });
}

} // namespace ZUB
