#include "views/main/training/SelectTrainer.h"

#include "framework/messaging/TrainingMessages.h"
#include "metagame/IPlayerInventory.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "views/binding/Bind.h"
#include "views/binding/PresentData.h"
#include "views/main/common/Portrait.h"
#include "views/main/training/TrainingPieces.h"
#include "views/variables/ViewContexts.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void TrainerItemPresenter::Present(
    NodeGroupComposer& composer, const PresentedScreen& shown, const std::string& trainerId)
{
    trainerItemId = trainerId;
    const std::string assetId = trainerId.empty() ? "TrainerNone" : trainerId;
    Object().SetName("Trainer " + assetId);
    amount->SetActive(!trainerId.empty());
    PresentData(composer, *Object().Find<DataSource>(), *shown.scope, shown.instance, [&](ScopeBuilder& builder) {
        builder.RegisterInstance(TrainerIdContext{ConstantValue::Create(assetId)});
    });
    ShowTrainer(composer, figure, ConstantValue::Create(trainerId), *shown.scope);
}

void TrainerItemPresenter::TrainerClicked()
{
    screen->Click();
    screen->Publish(ChangeTrainerMessage{trainerItemId});
}

TrainerItemPresenter& BuildTrainerItem(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<DataSource>();
    auto& item = root.Add<TrainerItemPresenter>();
    item.screen = root.FindAbove<ViewBase>();
    Plate& panel = AddPanel(root, Fill());
    root.Add<Button>().onClick.Add(Call<&TrainerItemPresenter::TrainerClicked>(item));
    item.figure = AddPicture(panel, Top(190).Inset(40, 0).Down(20));
    item.figure->SetKeepsAspect(true);
    Text& name = AddText(panel, Bottom(60).Inset(14, 0).Up(14), Type::strong, "trainer.name");
    name.SetWraps(false);
    name.SetSmallestSize(Type::small.size);
    BindTexts(name, {"trainers"});
    Plate& tag = AddPanel(
        panel, At({1, 1}, 104, 64).Right(12).Up(12),
        {.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::inner, .lean = k_lean});
    BindTexts(AddText(tag, Fill(), {Type::Face::Display, 46}, "trainer.amount"), {"trainers"});
    item.amount = tag.Object();
    return item;
}

void SelectTrainerPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    ShowFighter(composer, screen, *frame.fighter);
    const auto inventory = screen.Model<IObservablePlayerInventory>(composer);
    const auto ids = composer.ReactiveProperty<SharedList<std::string>>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto owned = GetValue(subscriptions, inventory);
        if (!owned)
            return;
        std::vector<std::string> list{""};
        for (const std::string& id : GetValue(subscriptions, owned->Trainers()))
            list.push_back(id);
        if (!ids->Value() || *ids->Value() != list)
            ids->SetValue(std::make_shared<const std::vector<std::string>>(std::move(list)));
    });
    composer.SingleFactoryNode(
        composer.Convert(ids), [=, trainers = trainers](NodeGroupComposer& child, const SharedList<std::string>& list) {
            constexpr int k_columns = 3;
            constexpr Vector2 k_step{300, 320};
            if (!list || !trainers)
                return;
            for (std::size_t i = 0; i < list->size(); ++i)
            {
                const int index = static_cast<int>(i);
                const int line = index / k_columns;
                SceneObject& slot = trainers->AddChild(
                    "Slot", At({0.5F, 1}, 270, 290)
                                .Right(k_step.x * static_cast<float>(index % k_columns - 1))
                                .Down(k_step.y * static_cast<float>(line)));
                child.RegisterOnDispose([slot = Ref(slot)] { Destroy(slot); });
                Instantiate(child, k_trainerItem, slot).Present(child, screen, (*list)[i]);
            }
        });
}

SelectTrainerPresenter& BuildSelectTrainer(SceneObject& root)
{
    auto& view = AddScreen<SelectTrainerPresenter>(root);
    view.frame = AddTrainingFrame(view);
    Text& title = AddText(*view.frame.title, Fill().Inset(60, 0).Right(20), Type::heading.Left(), "trainer.title");
    title.SetWraps(false);
    title.SetSmallestSize(Type::strong.size);
    view.trainers = view.frame.page->AddChild("Trainers", Top(640).Down(70));
    return view;
}

} // namespace ZUB
