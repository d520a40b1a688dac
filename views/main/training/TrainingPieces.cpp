#include "views/main/training/TrainingPieces.h"

#include "metagame/ITitleCatalog.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "propagator/ValueExtensions.h"
#include "views/binding/Bind.h"
#include "views/elements/Training.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void ShowContents(
    NodeGroupComposer& composer, const Ref<SceneObject>& contents, const PresentedScreen& shown,
    const TrainingExtensions::OwnedTrainingValue& training)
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
}

void DropPrice::Update() { SetLook(*Object().Find<Button>(), _cost <= _drops ? Look::reward : Look::quiet); }

Button& AddAccelerationButton(SceneObject& parent, const Place& place, Click click)
{
    Button& button = AddButton(parent, place, Look::reward, "training.now", std::move(click));
    Text& label = LabelOf(button);
    label.Object().SetOffsets({40, 0}, {-112, 0});
    label.SetSmallestSize(Type::strong.size);
    BindTexts(label, {"trainings"});
    AddPicture(FaceOf(button), At({1, 0.5F}, 84, 84).Left(24), "Drop");
    auto& price = button.Object().Add<DropPrice>();
    Bind<&DropPrice::SetCost>(price, "trainings.selected.accelerationCost");
    Bind<&DropPrice::SetDrops>(price, "player.hc");
    return button;
}

} // namespace ZUB
