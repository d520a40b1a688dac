#include "views/main/training/StartTraining.h"

#include "framework/messaging/TrainingMessages.h"
#include "framework/screens/SelectTrainerModel.h"
#include "metagame/ITitleCatalog.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "views/binding/Bind.h"
#include "views/elements/Duration.h"
#include "views/elements/Training.h"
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
    const auto rewards =
        TrainingExtensions::GetTrainingContents(composer, training, [instance = shown.instance](auto& child) {
            return ModelOf<IObservableTitleCatalog>(instance, child);
        });
    composer.SingleFactoryNode(
        rewards, [contents = contents, scope = shown.scope](NodeGroupComposer& child, const SharedList<Reward>& list) {
            constexpr float k_step = 250;
            if (!list || !contents)
                return;
            float delay = 0.05F;
            float x = -k_step * static_cast<float>(list->size() - 1) / 2;
            for (const Reward& reward : *list)
            {
                SceneObject& slot = contents->AddChild("Slot", Centre(200, 275).Right(x));
                child.RegisterOnDispose([slot = Ref(slot)] { Destroy(slot); });
                Instantiate(child, k_trainingContent, slot)
                    .Present(
                        child, {ConstantValue::Create(reward.rewardItemId), ConstantValue::Create(reward.amount)},
                        *scope);
                slot.SetLocalScale(0);
                Tween(slot, k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutBack, 3).After(delay);
                delay += 0.06F;
                x += k_step;
            }
        });

    const auto model = shown.Model<IObservableSelectTrainerModel>(composer);
    const auto id = ExtractToValue(
        model, composer, [](const auto& current) { return current ? current->SelectedTrainerItemId() : nullptr; });
    ShowTrainer(
        composer, trainer, SelectToValue(id, composer, [](const auto& chosen) { return chosen.value_or(""); }),
        *shown.scope);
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

    constexpr float k_trainers = 334; // below the upper edge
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
    SceneObject& count = root.AddChild("Count", At({1, 1}, 390, Space::touch).Left(40).Down(k_trainers));
    BindInactive(addHint("training.no-trainer", belowTrainer, TextAlign::Centre), "startTraining.trainerAmount");
    BindActive(addHint("training.chance", besideTrainer, TextAlign::Start), "startTraining.trainerAmount");
    BindActive(addHint("training.doubles", belowTrainer, TextAlign::Centre), "startTraining.trainerAmount");
    BindActive(count, "startTraining.trainerAmount");
    const auto addStep = [&](float side, const char* sign, const char* name, const Click& click) {
        RepeatButton& step = AddRepeatButton(count, At({side, 0.5F}, 126, Space::touch), Look::quiet, "");
        step.onClick.Add(click.Action());
        step.onHold.Add(click.Action());
        step.Object().SetName(name);
        LabelOf(step).SetText(sign);
    };
    addStep(0, "-", "DecreaseTrainerCount", Publish<DecreaseTrainerCountMessage>(screen));
    addStep(1, "+", "IncreaseTrainerCount", Publish<IncreaseTrainerCountMessage>(screen));
    BindTexts(AddText(count, Centre(130, 90), Type::heading, "training.trainer-amount"), {"startTraining"});

    Button& start = AddButton(
        root, Bottom(164).Inset(222, 0).Left(182).Up(44), Look::primary, "training.start",
        Publish<StartSelectedTrainingMessage>(screen));
    Bind<TimeSpan>(start, "trainings.selected.remainingTime", [text = Ref(Localized(LabelOf(start)))](TimeSpan time) {
        if (text)
            ShowDuration(*text, time);
    });
    AddAccelerationButton(
        root, At({1, 0}, 330, 164).Left(40).Up(44),
        Call<&StartTrainingPresenter::AccelerateTrainingButtonClicked>(view));
    Bind<&StartTrainingPresenter::SetAccelerationHC>(view, "trainings.selected.accelerationCost");
    return view;
}

} // namespace ZUB
