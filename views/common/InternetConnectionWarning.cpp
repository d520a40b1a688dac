#include "views/common/InternetConnectionWarning.h"

#include "framework/screens/GameConnectionModel.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/IZUBApi.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "views/framework/TopModel.h"
#include "views/widgets/Style.h"

#include <chrono>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void InternetConnectionWarningPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, Scope& scope)
{
    constexpr std::chrono::seconds k_slowAfter{5};
    const auto clock = scope.Resolve<IObservableTimeProvider>();
    const auto api = TopModel<IObservableZUBApi>(composer, screens);
    const auto connection = TopModel<IObservableGameConnectionModel>(composer, screens);
    const auto state = composer.ReactiveProperty(State::Good);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto game = GetValue(subscriptions, connection);
        if (game && GetValue(subscriptions, game->IsSearching()))
            return state->SetValue(State::Searching);
        const auto current = GetValue(subscriptions, api);
        const ApiStatus status = current ? GetValue(subscriptions, current->Status()) : ApiStatus::Idle;
        // Subscribes to the clock only while the backend is busy.
        const bool isSlow =
            status == ApiStatus::Retrying ||
            (status == ApiStatus::Busy && GetValue(subscriptions, current->StatusChangeTime()) + k_slowAfter <
                                              GetValue(subscriptions, clock->CurrentDateTime()));
        state->SetValue(isSlow ? State::Slow : State::Good);
    });
    const auto value = composer.Convert(state);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view)
                view->SetState(value->GetSilently());
        },
        value);
}

void InternetConnectionWarningPresenter::SetState(State state)
{
    const bool isShown = state != State::Good;
    StopTweens(group);
    group->Object().SetActive(isShown);
    if (!isShown)
        return;
    Localized(*text).SetReference("Core", state == State::Searching ? "connection.searching" : "connection.slow");
    group->SetAlpha(0.5F);
    Tween(group, k_alpha, 1, 1).Times(k_forever, Loop::PingPong);
}

InternetConnectionWarningPresenter& BuildInternetConnectionWarning(SceneObject& root)
{
    At({0.5F, 1}, 560, 84).Down(Space::usual).Apply(root);
    auto& warning = root.Add<InternetConnectionWarningPresenter>();
    Plate& plate = AddPanel(
        root, Fill(),
        {.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lineWidth = 6, .lean = k_lean});
    warning.group = plate.Object().Add<CanvasGroup>();
    warning.group->SetTakesTouches(false);
    warning.text = AddText(plate, Fill().Inset(30, 0), Type::strong, "connection.slow");
    warning.text->SetSmallestSize(Type::small.size);
    plate.Object().SetActive(false);
    return warning;
}

} // namespace ZUB
