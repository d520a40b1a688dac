#include "views/main/training/StartTraining.h"

#include "framework/messaging/TrainingMessages.h"
#include "framework/screens/SelectTrainerModel.h"
#include "framework/screens/TimeProvider.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/binding/Bind.h"
#include "views/elements/Duration.h"
#include "views/main/common/Portrait.h"
#include "views/main/training/TrainingPieces.h"
#include "views/widgets/RepeatButton.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void StartTrainingPresenter::Present(
    NodeGroupComposer& composer, const PresentedScreen& shown, const TrainingExtensions::OwnedTrainingValue& training)
{
    ShowContents(composer, contents, shown, training);
    const auto inventory = shown.Model<IObservablePlayerInventory>(composer);
    const auto busyFor = composer.ReactiveProperty<TimeSpan>();
    composer.SmartFunctionNode([=, clock = shown.scope->Resolve<IObservableTimeProvider>()](auto& subscriptions) {
        TimeSpan rest{};
        const auto owned = GetValue(subscriptions, inventory);
        if (!owned)
            return;
        for (const std::string& id : GetValue(subscriptions, owned->Trainings()))
            if (const auto other = GetValue(subscriptions, owned->Trainings(), id); other && other->completionTime)
                rest = std::max(rest, *other->completionTime - GetValue(subscriptions, clock->CurrentDateTime()));
        busyFor->SetValue(std::chrono::ceil<std::chrono::seconds>(rest));
    });
    composer.FunctionNode(
        [view = Ref(*this), busyFor] {
            if (view)
                view->SetBusyFor(busyFor->Value());
        },
        composer.Convert(busyFor));

    const auto model = shown.Model<IObservableSelectTrainerModel>(composer);
    const auto id = ExtractToValue(
        model, composer, [](const auto& current) { return current ? current->SelectedTrainerItemId() : nullptr; });
    ShowTrainer(
        composer, trainer, SelectToValue(id, composer, [](const auto& chosen) { return chosen.value_or(""); }),
        *shown.scope);
}

void StartTrainingPresenter::SetBusyFor(const TimeSpan& time)
{
    const bool isBusy = time > TimeSpan();
    start->SetActive(!isBusy);
    busy->Object().SetActive(isBusy);
    auto& text = Localized(LabelOf(*busy));
    text.Set("time", time);
    text.Refresh();
}

void StartTrainingPresenter::AccelerateTrainingButtonClicked()
{
    screen->Click();
    screen->Publish(CompleteSelectedTrainingMessage{.isInstant = true, .accelerationHC = accelerationHC});
}

StartTrainingPresenter& BuildStartTraining(SceneObject& root)
{
    Fill().Apply(root);
    auto& view = root.Add<StartTrainingPresenter>();
    auto& screen = *root.FindAbove<ViewBase>();
    view.screen = screen;
    view.contents = root.AddChild("Contents", Top(275).Down(32));

    constexpr float k_trainers = 334; // distance of the trainer's row from the upper edge
    Button& select = AddButton(
        root, At({0, 1}, 170, 160).Right(40).Down(k_trainers), Look::quiet, "",
        Publish<OpenSelectTrainerMessage>(screen));
    view.trainer = AddPicture(FaceOf(select), Centre(118, 118));

    Text& name = AddText(root, Top(64).Down(k_trainers + 2), Type::strong.Left(), "training.trainer");
    name.Object().SetOffsets({240, -k_trainers - 66}, {-440, -k_trainers - 2});
    name.SetWraps(false);
    name.SetSmallestSize(Type::small.size);
    BindTexts(name, {"trainers"});
    const auto addHint = [&](const char* entry, const Place& place, TextAlign align) -> SceneObject& {
        return BindTexts(AddText(root, place, {Type::Face::Body, Type::small.size, align}, entry), {"startTraining"});
    };
    const Place besideTrainer = {{0, 1}, {1, 1}, {0, 1}, {240, -k_trainers - 74}, {-680, 70}};
    const Place belowTrainer = Top(84).Inset(40, 0).Down(k_trainers + 172);
    SceneObject& count = root.AddChild("Count", At({1, 1}, 426, Space::touch).Left(40).Down(k_trainers));
    BindInactive(addHint("training.no-trainer", belowTrainer, TextAlign::Centre), "startTraining.trainerAmount");
    BindActive(addHint("training.chance", besideTrainer, TextAlign::Start), "startTraining.trainerAmount");
    BindActive(addHint("training.doubles", belowTrainer, TextAlign::Centre), "startTraining.trainerAmount");
    BindActive(count, "startTraining.trainerAmount");
    const auto addStep = [&](float side, const char* sign, const char* name, const Click& click) {
        RepeatButton& step = AddRepeatButton(count, At({side, 0.5F}, Space::touch, Space::touch), Look::quiet, "");
        step.onClick.Add(click.Action());
        step.onHold.Add(click.Action());
        step.Object().SetName(name);
        LabelOf(step).SetText(sign);
    };
    addStep(0, "-", "DecreaseTrainerCount", Publish<DecreaseTrainerCountMessage>(screen));
    addStep(1, "+", "IncreaseTrainerCount", Publish<IncreaseTrainerCountMessage>(screen));
    BindTexts(AddText(count, Centre(130, 90), Type::heading, "training.trainer-amount"), {"startTraining"});

    const Place startPlace = Bottom(164).Inset(222, 0).Left(182).Up(44);
    Button& start =
        AddButton(root, startPlace, Look::primary, "training.start", Publish<StartSelectedTrainingMessage>(screen));
    view.start = start.Object();
    Bind<TimeSpan>(start, "trainings.selected.remainingTime", [text = Ref(Localized(LabelOf(start)))](TimeSpan time) {
        if (text)
            ShowDuration(*text, time);
    });
    Button& busy = AddButton(root, startPlace, Look::quiet, "training.busy");
    busy.SetInteractive(false);
    view.busy = busy;
    AddAccelerationButton(
        root, At({1, 0}, 330, 164).Left(40).Up(44),
        Call<&StartTrainingPresenter::AccelerateTrainingButtonClicked>(view));
    Bind<&StartTrainingPresenter::SetAccelerationHC>(view, "trainings.selected.accelerationCost");
    return view;
}

} // namespace ZUB
