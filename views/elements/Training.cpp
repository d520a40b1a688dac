#include "views/elements/Training.h"

#include "platform/base/Text.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/elements/Duration.h"
#include "views/elements/ScaleToFit.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

void TrainingView::SetTrainingName(const std::shared_ptr<LocalizedString>& name)
{
    trainingNameLocalizer->SetString(name);
    runningTrainingNameLocalizer->SetString(name);
}

void TrainingView::Setup(bool isRunning, std::optional<TimeSpan> time)
{
    SetIsRunning(isRunning, time && *time <= TimeSpan());
    if (!time)
        return;
    if (isRunning)
        trainingTimeToOpen->SetText(FormatTime(*time, "hh\\:mm\\:ss"));
    else
        ShowDuration(*trainingDurationLocalizer, *time);
}

void TrainingView::SetIsRunning(bool isRunning, bool isCompleted)
{
    normalRoot->SetActive(!isRunning);
    commonRoot->SetActive(isRunning);
    runningRoot->SetActive(isRunning && !isCompleted);
    runningOverlayRoot->SetActive(isRunning && !isCompleted);
    completedRoot->SetActive(isCompleted);
}

void TrainingPresenter::Present(Propagator::NodeGroupComposer& composer, const TrainingInput& input, Scope& resolver)
{
    const auto training =
        resolver.Resolve<IAssetLoaderCreator<TrainingViewData>>()->LoadAsset(composer, input.trainingId);
    composer.FunctionNode(
        [view = view, training] {
            const auto loaded = training->GetSilently();
            const TrainingViewData& data = OrEmpty(loaded);
            if (!view)
                return;
            view->SetTrainingName(data.shortName);
            view->trainingImage->SetSprite(data.texture);
            view->trainingImage->SetColor(data.texture ? Color{1, 1, 1, 1} : Color{0.5F, 0.5F, 0.5F, 0.5F});
        },
        training);
    composer.Parallel().SmartFunctionNode([view = view, input](auto& subscriptions) {
        const bool isRunning = GetValue(subscriptions, input.isRunning);
        const auto time = GetValue(subscriptions, input.timeToOpen);
        if (view)
            view->Setup(isRunning, time);
    });
}

TrainingPresenter& BuildTraining(SceneObject& root)
{
    Fill().Apply(root);
    auto& view = root.Add<TrainingView>();
    constexpr float k_smallest = 58; // minimum font size; still readable on the home screen, where it's scaled to 60 %
    SceneObject& content = AddScaled(root, {300, 380});
    const auto addName = [](SceneObject& parent, const Place& place) -> LocalizedText& {
        Text& text = AddText(parent, place, {Type::Face::Display, 64});
        text.SetWraps(false);
        text.SetSmallestSize(k_smallest);
        return Localized(text);
    };

    constexpr Plate::Style k_calm{.fill = Palette::bone, .line = Palette::ink, .ink = Palette::ink, .cut = 28};
    constexpr Plate::Style k_busy{.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .cut = 28};
    constexpr Plate::Style k_tag{.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lean = k_lean};

    Plate& normal = AddPanel(content, Fill(), k_calm);
    view.normalRoot = normal;
    view.trainingNameLocalizer = addName(normal, Bottom(64).Inset(16, 0).Up(72));
    view.trainingDurationLocalizer =
        Localized(AddText(normal, Bottom(64).Up(10), {Type::Face::Strong, k_smallest}, "duration"));

    Plate& common = AddPanel(content, Fill(), k_busy);
    view.commonRoot = common;
    view.runningTrainingNameLocalizer = addName(common, Bottom(64).Inset(16, 0).Up(84));
    view.runningRoot = common.Object().AddChild("Running", Fill());

    view.trainingImage = AddPicture(content, Top(212).Inset(38, 0).Down(16));
    view.trainingImage->SetKeepsAspect(true);

    Plate& clock = AddPanel(content, Bottom(72).Inset(16, 0).Up(12), k_tag);
    view.runningOverlayRoot = clock;
    view.trainingTimeToOpen = AddText(clock, Fill(), {Type::Face::Display, 62});
    view.trainingTimeToOpen->SetWraps(false);
    view.trainingTimeToOpen->SetSmallestSize(k_smallest);

    constexpr Plate::Style k_done{.fill = Palette::mint, .line = Palette::ink, .ink = Palette::ink, .lean = k_lean};
    Plate& done = AddPanel(content, Bottom(72).Inset(16, 0).Up(12), k_done);
    view.completedRoot = done;
    AddText(done, Fill(), {Type::Face::Display, 64}, "training.completed");

    view.SetTrainingName(TrainingViewData().shortName);
    view.Setup(false, std::nullopt);
    auto& presenter = root.Add<TrainingPresenter>();
    presenter.view = view;
    return presenter;
}

void TrainingContentPresenter::Present(
    Propagator::NodeGroupComposer& composer, const TrainingContentInput& input, Scope& resolver)
{
    const auto content =
        resolver.Resolve<IAssetLoaderCreator<TrainingContentViewData>>()->LoadAsset(composer, input.trainingContentId);
    composer.SmartFunctionNode([view = Ref(*this), content, amount = input.amount](auto& subscriptions) {
        const auto loaded = GetValue(subscriptions, content);
        const TrainingContentViewData& data = OrEmpty(loaded);
        const int count = GetValue(subscriptions, amount);
        if (!view)
            return;
        view->nameLocalizer->SetString(data.displayName);
        view->amountLabel->SetText(Format(data.amountStringFormat, count));
        view->image->SetSprite(data.texture);
        view->image->Object().SetActive(data.texture != nullptr);
    });
}

TrainingContentPresenter& BuildTrainingContent(SceneObject& root)
{
    Fill().Apply(root);
    SceneObject& content = AddScaled(root, {240, 330});
    auto& presenter = root.Add<TrainingContentPresenter>();
    presenter.image = AddPicture(content, Top(230).Inset(5, 0));
    presenter.image->SetKeepsAspect(true);
    presenter.amountLabel = AddText(content, At({1, 1}, 230, 90).Down(150), {Type::Face::Display, 84, TextAlign::End});
    presenter.amountLabel->SetOutline(7, Palette::ink);
    Text& name = AddText(content, Bottom(96).Inset(-10, 0), {Type::Face::Strong, 41});
    presenter.nameLocalizer = Localized(name);
    return presenter;
}

} // namespace ZUB
