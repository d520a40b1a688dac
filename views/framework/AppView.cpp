#include "views/framework/AppView.h"

#include "platform/container/ScopeBuilder.h"
#include "propagator/NodeGroupComposer.h"
#include "views/framework/RootPresenter.h"
#include "views/framework/ViewPriorityInterval.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

AppView::AppView(
    NodeGraph& nodeGraph, Scope& scope, const IObservableScreenStackModel& screenStack, const ViewSettings& settings)
{
    const auto views = scope.CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
        for (const auto& add : settings.registrations)
            add(builder);
    });
    AutoPriorityProvider provider(scope.Resolve<ViewPriorityInterval>()->priorityInterval);
    NodeGroupComposer composer(nodeGraph, provider, _disposables);
    RootPresenter& root = Instantiate(composer, k_rootPresenter);
    root.Object().SurviveSceneLoads();
    root.Present(composer, screenStack.ScreenStack(), settings.scenes, *views);
}

} // namespace ZUB
