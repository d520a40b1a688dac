#include "views/main/training/TrainingInfo.h"

#include "framework/screens/TrainingInfoModel.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "views/binding/Bind.h"
#include "views/main/training/RunningTraining.h"
#include "views/main/training/StartTraining.h"
#include "views/variables/TrainingExtensions.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void TrainingInfoPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    ShowFighter(composer, screen, *frame.fighter);
    const auto model = screen.Model<IObservableTrainingInfoModel>(composer);
    const auto id = ExtractToValue(model, composer, [](const auto& current) {
        return current ? current->SelectedTrainingItemInstanceId() : nullptr;
    });
    const auto training = TrainingExtensions::GetTraining(composer, id, [instance = screen.instance](auto& child) {
        return ModelOf<IObservablePlayerInventory>(instance, child);
    });
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            const auto& owned = training->GetSilently();
            if (view)
                view->SetTrainingSlotIndex(owned ? owned->slot : 0);
        },
        training);

    const auto isRunning =
        SelectToValue(training, composer, [](const auto& owned) { return owned && owned->completionTime; });
    composer.SingleFactoryNode(isRunning, [=, page = frame.page](NodeGroupComposer& child, bool current) {
        if (!page)
            return;
        if (current)
            Instantiate(child, k_runningTraining, *page).Present(child, screen, training);
        else
            Instantiate(child, k_startTraining, *page).Present(child, screen, training);
    });
}

void TrainingInfoPresenter::SetTrainingSlotIndex(int index)
{
    for (std::size_t i = 0; i < slotMarkers.size(); ++i)
        slotMarkers[i]->SetActive(static_cast<int>(i) == index);
}

TrainingInfoPresenter& BuildTrainingInfo(SceneObject& root)
{
    auto& view = AddScreen<TrainingInfoPresenter>(root);
    view.frame = AddTrainingFrame(view);
    Plate& title = *view.frame.title;
    Text& name = AddText(title, Fill(), Type::heading.Left(), "training.name");
    name.Object().SetOffsets({190, 0}, {-40, 0});
    name.SetWraps(false);
    name.SetSmallestSize(Type::strong.size);
    BindTexts(name, {"trainings"});

    // Small markers, arranged like the training slots around the fighter on the home screen.
    for (int i = 0; i < 4; ++i)
    {
        const Place place =
            At({0, 0.5F}, 30, 34).Right(84 + 42 * static_cast<float>(i % 2)).Up(i / 2 == 0 ? 21.0F : -21.0F);
        AddPicture(title, place).SetColor(Area::trainings.panel);
        Image& tail = AddPicture(title, place);
        tail.SetColor(Palette::gold);
        view.slotMarkers.emplace_back(tail.Object());
    }
    return view;
}

} // namespace ZUB
