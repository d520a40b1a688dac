#include "views/main/training/TrainingPieces.h"

#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "propagator/ValueExtensions.h"
#include "views/binding/Bind.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

void ShowTrainer(
    Propagator::NodeGroupComposer& composer, const Ref<Image>& figure, const SharedValue<std::string>& trainerId,
    Scope& resolver)
{
    const auto assetId = Propagator::SelectToValue(
        trainerId, composer, [](const std::string& id) { return id.empty() ? std::string("TrainerNone") : id; });
    const auto trainer = resolver.Resolve<IAssetLoaderCreator<TrainerViewData>>()->LoadAsset(composer, assetId);
    composer.FunctionNode(
        [=] {
            if (!figure)
                return;
            const auto texture = OrEmpty(trainer->GetSilently()).texture;
            figure->SetSprite(texture);
            figure->Object().SetActive(texture != nullptr);
        },
        trainer);
}

Button& AddAccelerationButton(SceneObject& parent, const Place& place, Click click)
{
    Button& button = AddButton(parent, place, Look::reward, "training.now", std::move(click));
    Text& label = LabelOf(button);
    label.Object().SetOffsets({40, 0}, {-112, 0});
    label.SetWraps(false);
    label.SetSmallestSize(Type::strong.size);
    BindTexts(label, {"trainings"});
    AddPicture(FaceOf(button), At({1, 0.5F}, 84, 84).Left(24), "Drop");
    return button;
}

} // namespace ZUB
