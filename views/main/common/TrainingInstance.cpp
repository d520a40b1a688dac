#include "views/main/common/TrainingInstance.h"

#include "framework/messaging/TrainingMessages.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/ITitleCatalog.h"
#include "platform/drawing/Image.h"
#include "platform/ui/Button.h"
#include "views/elements/Training.h"
#include "views/main/common/Portrait.h"
#include "views/variables/TrainingExtensions.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

TrainingInstanceInput TrainingInstanceInput::FromModel(
    NodeGroupComposer& composer, const PresentedScreen& screen, const Slot& parent,
    const std::string& trainingInstanceId)
{
    const auto getter = [&]<typename T>(std::type_identity<T>) -> ValueGetter<T> {
        return [instance = screen.instance](NodeGroupComposer& child) { return ModelOf<T>(instance, child); };
    };
    const auto id = ConstantValue::Create(trainingInstanceId);
    const auto training =
        TrainingExtensions::GetTraining(composer, id, getter(std::type_identity<IObservablePlayerInventory>()));
    const auto time = TrainingExtensions::GetRemainingTime(
        composer, training, getter(std::type_identity<IObservableTitleCatalog>()),
        getter(std::type_identity<IObservableTimeProvider>()));
    return {
        .parent = ConstantValue::Create(parent),
        .shouldFadeOut = screen.shouldFadeOut,
        .model = screen.instance,
        .trainingInstanceId = id,
        .trainingId = Propagator::Convert(training, [](const auto& owned) { return owned ? owned->itemId : ""; }),
        .trainerId =
            Propagator::Convert(training, [](const auto& owned) { return owned ? owned->trainerId.value_or("") : ""; }),
        .isRunning =
            Propagator::Convert(training, [](const auto& owned) { return owned && owned->completionTime.has_value(); }),
        .timeToOpen = Propagator::Convert(time, [](TimeSpan left) { return std::optional(left); })};
}

void TrainingInstancePresenter::Present(
    NodeGroupComposer& composer, const TrainingInstanceInput& input, Scope& resolver)
{
    clickSFX = resolver.TryResolve<GenericClickSFX>();
    PresentTransition(composer, Object(), Object().Find<CanvasGroup>(), input.shouldFadeOut, input.parent, 0.3F);
    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(input.model, composer));
    composer.FunctionNode(
        [view = Ref(*this), id = input.trainingInstanceId] {
            if (view)
                view->trainingItemInstanceId = id->GetSilently();
        },
        input.trainingInstanceId);
    trainingPresenter->Present(composer, {input.trainingId, input.isRunning, input.timeToOpen}, resolver);
    ShowTrainer(composer, trainer, input.trainerId, resolver);
}

void TrainingInstancePresenter::TrainingClicked()
{
    Click();
    Publish(OpenTrainingInfoMessage{trainingItemInstanceId});
}

TrainingInstancePresenter& BuildTrainingInstance(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Canvas>();
    root.Add<CanvasGroup>();
    root.Add<Image>().SetColor({0, 0, 0, 0});
    auto& presenter = root.Add<TrainingInstancePresenter>();
    root.Add<Button>().onClick.Add(Call<&TrainingInstancePresenter::TrainingClicked>(presenter));
    presenter.trainingPresenter = Instantiate(k_training, root);
    presenter.trainer = AddPicture(root, At({1, 1}, 72, 72).Left(4).Down(4));
    return presenter;
}

} // namespace ZUB
