#include "views/framework/ScreenPresenter.h"

#include "views/binding/PresentData.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

SharedValue<bool> ScreenPresenter::Present(NodeGroupComposer& composer, const ShownScreens& shown)
{
    clickSFX = shown.scope->TryResolve<GenericClickSFX>();
    const ScreenExit exit = PresentTransition(
        composer, {Object(), content, Object().Find<CanvasGroup>()}, shown.shouldDispose,
        ChooseTransition(composer, shown));

    const auto instance = composer.ReactiveProperty<ScreenInstance>();
    const auto priority = composer.ReactiveProperty(-1);
    composer.FunctionNode(
        [=, view = Ref(*this), screens = shown.screens] {
            const Screens current = screens->GetSilently();
            const ScreenInstance top = current && !current->empty() ? current->back() : nullptr;
            priority->SetValue(top ? top->Priority() : -1);
            if (top)
                instance->SetValue(top);
            if (view)
                view->messageBusPublisher = top ? top->Container()->TryResolve<IMessageBusPublisher>() : nullptr;
        },
        shown.screens);
    const auto instanceValue = composer.Convert(instance);
    const auto priorityValue = composer.Parallel().Convert(priority);
    if (auto* data = Object().Find<DataSource>())
        PresentData(composer, data, *shown.scope, instanceValue, [&](ScopeBuilder& builder) {
            ConfigureData(composer, builder);
        });
    OnPresent(
        composer, {instanceValue, priorityValue, shown.shouldDispose, exit.shouldFadeOut, shown.scope, shown.screens});
    return exit.readyToDispose;
}

} // namespace ZUB
