#include "views/main/training/RunningTraining.h"

#include "framework/messaging/TrainingMessages.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "views/binding/Bind.h"
#include "views/main/common/Portrait.h"
#include "views/main/training/TrainingPieces.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

void RunningTrainingPresenter::Present(
    Propagator::NodeGroupComposer& composer, const PresentedScreen& shown,
    const TrainingExtensions::OwnedTrainingValue& training)
{
    ShowContents(composer, contents, shown, training);
    const auto id = Propagator::SelectToValue(
        training, composer, [](const auto& owned) { return owned ? owned->trainerId.value_or("") : std::string(); });
    ShowTrainer(composer, trainer, id, *shown.scope);
}

void RunningTrainingPresenter::SetHasAds(bool hasAds) { ad->SetInteractive(hasAds); }

void RunningTrainingPresenter::SetRemainingTime(const TimeSpan& time)
{
    runningRoot->SetActive(time > TimeSpan());
    completedRoot->SetActive(time <= TimeSpan());
}

void RunningTrainingPresenter::CompleteTrainingButtonClicked()
{
    screen->Click();
    screen->Publish(CompleteSelectedTrainingMessage{.isInstant = false, .accelerationHC = 0});
}

void RunningTrainingPresenter::AccelerateTrainingButtonClicked()
{
    screen->Click();
    screen->Publish(CompleteSelectedTrainingMessage{.isInstant = false, .accelerationHC = accelerationHC});
}

void RunningTrainingPresenter::WatchAdButtonClicked()
{
    screen->Click();
    screen->Publish(WatchAdMessage{trainingItemInstanceId});
}

RunningTrainingPresenter& BuildRunningTraining(SceneObject& root)
{
    using View = RunningTrainingPresenter;
    Fill().Apply(root);
    auto& view = root.Add<View>();
    view.screen = root.FindAbove<ViewBase>();
    view.trainer = AddPicture(root, At({0, 1}, 280, 280).Right(95).Down(24));
    view.contents = root.AddChild("Contents", Top(275).Down(308));

    const auto addState = [&](const char* name) -> SceneObject& { return root.AddChild(name, Fill()); };
    const auto addText = [](SceneObject& state, float top, float height, const Type& type, const char* entry) -> Text& {
        Text& text = AddText(state, Top(height), type, entry);
        text.Object().SetOffsets({470, -top - height}, {-40, -top});
        text.SetWraps(false);
        text.SetSmallestSize(Type::small.size);
        return text;
    };
    SceneObject& running = addState("Running");
    view.runningRoot = running;
    addText(running, 66, 70, Type::strong, "training.time-left");
    BindTexts(addText(running, 136, 150, {Type::Face::Display, 120}, "training.clock"), {"trainings"});
    Button& ad = AddButton(
        running, At({0, 0}, 436, 164).Right(40).Up(44), Look::quiet, "training.ad",
        Call<&View::WatchAdButtonClicked>(view));
    view.ad = ad;
    Text& offer = BindTexts(LabelOf(ad), {"player"});
    offer.Object().SetOffsets({44, 36}, {-44, 0});
    offer.SetSmallestSize(Type::strong.size);
    BindTexts(AddText(FaceOf(ad), Bottom(50).Up(20), Type::small, "training.ads-left"), {"player"}).SetWraps(false);
    AddAccelerationButton(
        running, At({1, 0}, 436, 164).Left(40).Up(44), Call<&View::AccelerateTrainingButtonClicked>(view));

    SceneObject& completed = addState("Completed");
    view.completedRoot = completed;
    addText(completed, 106, 130, Type::title, "training.done");
    AddButton(
        completed, Bottom(164).Inset(40, 0).Up(44), Look::primary, "training.completed",
        Call<&View::CompleteTrainingButtonClicked>(view));

    Bind<&View::SetHasAds>(view, "player.hasAds");
    Bind<&View::SetRemainingTime>(view, "trainings.selected.remainingTime");
    Bind<&View::SetAccelerationHC>(view, "trainings.selected.accelerationCost");
    Bind<&View::SetTrainingItemInstanceId>(view, "trainings.selected.itemInstanceId");
    return view;
}

} // namespace ZUB
