#include "views/battle/hud/BattleTutorial.h"

#include "battle/content/BattleTutorialData.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "propagator/ValueMapAccessor.h"
#include "views/battle/hud/Banner.h"
#include "views/framework/Instances.h"
#include "views/widgets/Style.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_rowHeight = 64;
constexpr float k_titleHeight = 84;
constexpr float k_pop = 0.3F; // seconds that an element takes to pop up

// The message at the end of each lesson.
constexpr const char* k_completeMessage = "tutorial.step-complete";

} // namespace

void BattleTutorialTaskPresenter::Present(
    NodeGroupComposer& composer, const BattleTutorialTask& task, const SharedValue<int>& eventCount)
{
    Localized(*text).SetReference("Core", task.text);
    Localized(*action).SetReference("Core", task.action);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view)
                view->SetEventCount(eventCount->GetSilently());
        },
        eventCount);
}

void BattleTutorialTaskPresenter::SetEventCount(int eventCount)
{
    constexpr int k_expected = BattleTutorialTask::ExpectedEventCount;
    LocalizedText& localized = Localized(*progress);
    localized.Set("event-count", std::min(eventCount, k_expected));
    localized.Set("expected-count", k_expected);
    localized.Refresh();
    SetComplete(eventCount >= k_expected);

    StopTweens(Object());
    const bool pops = eventCount > 0 && eventCount <= k_expected;
    Object().SetLocalScale(pops ? 0.7F : 1);
    if (pops)
        Tween(Object(), k_scale, {1, 1, 1}, k_pop).Easing(Ease::OutBack);
}

void BattleTutorialTaskPresenter::SetComplete(bool complete)
{
    for (const auto& part : {text, action, progress})
        part->SetStruck(complete);
}

BattleTutorialTaskPresenter& BuildBattleTutorialTask(SceneObject& root)
{
    Top(k_rowHeight).Apply(root);
    root.SetPivot({0.5F, 0.5F});
    auto& task = root.Add<BattleTutorialTaskPresenter>();
    constexpr Type k_text{Type::Face::Strong, 40, TextAlign::Start};
    constexpr Type k_count{Type::Face::Display, 56, TextAlign::End};
    const auto add = [&](const Place& place, const Type& type) {
        Text& text = AddText(root, place, type);
        text.SetColor(Palette::ink);
        text.SetWraps(false);
        text.SetSmallestSize(28);
        return Ref<Text>(text);
    };
    constexpr float k_middle = 0.39F; // share of the line's width; the action's text starts there
    constexpr float k_countWidth = 110;
    task.text = add({{0, 0}, {k_middle, 1}, {0, 0.5F}, {}, {-16, 0}}, k_text);
    task.action = add({{k_middle, 0}, {1, 1}, {0, 0.5F}, {}, {-k_countWidth, 0}}, Type::body.Left());
    task.progress = add(At({1, 0.5F}, k_countWidth, k_rowHeight), k_count);
    Localized(*task.progress).SetReference("Core", "tutorial.count");
    return task;
}

void BattleTutorialPresenter::Present(NodeGroupComposer& composer, const BattleTutorialInput& input)
{
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view)
                view->SetBattleTutorialData(input.battleTutorialData->GetSilently());
        },
        input.battleTutorialData);
    composer.SingleFactoryNode(
        input.battleTutorialStep,
        [=, view = Ref(*this)](NodeGroupComposer& child, const std::shared_ptr<const BattleTutorialStep>& step) {
            if (!view)
                return;
            view->SetBattleTutorialStep(step.get());
            for (std::size_t i = 0; step && i < step->tasks.size(); ++i)
            {
                auto& row = Instantiate(child, k_battleTutorialTask, *view->taskArea);
                row.Object().SetAnchoredPosition({0, -k_rowHeight * (static_cast<float>(i) + 0.5F)});
                row.Present(child, step->tasks[i], CreateAccessor(input.taskEventCounts, static_cast<int>(i)));
            }
        });
    composer.SmartFunctionNode([=, hint = hint](auto& subscriptions) {
        GetValue(subscriptions, input.lastTaskProgressTick); // any progress restarts the hint
        const auto task = GetValue(subscriptions, input.pendingBattleTutorialTask);
        const bool isSuper = task && (task->expectedEvent == SimulationEventTypes::SuperExecuted ||
                                      task->expectedEvent == SimulationEventTypes::SuperHit);
        const auto super = isSuper ? GetValue(subscriptions, input.fittingSuper) : GameInputActions::Invalid;
        const bool hasToWait = super != GameInputActions::Invalid && !GetValue(subscriptions, input.canPlaySuper);
        if (hint)
            hint->SetPendingBattleTutorialTask(hasToWait ? nullptr : task.get(), super);
    });
}

float BattleTutorialPresenter::HeightOf(const BattleTutorialStep& step)
{
    return k_titleHeight + k_rowHeight * static_cast<float>(step.tasks.size()) + 12;
}

void BattleTutorialPresenter::SetBattleTutorialData(std::shared_ptr<const BattleTutorialData> data)
{
    _tutorialData = std::move(data);
    Object().SetActive(_tutorialData != nullptr);
    if (_tutorialData)
        ShowMessage(_tutorialData->title);
}

void BattleTutorialPresenter::SetBattleTutorialStep(const BattleTutorialStep* step)
{
    stepOverlayRoot->SetActive(step != nullptr);
    if (!step)
    {
        if (_tutorialData)
            ShowMessage(k_completeMessage);
        return;
    }
    stepOverlayRoot->SetHeight(HeightOf(*step));
    stepOverlayRoot->SetLocalScale(0);
    Tween(stepOverlayRoot, k_scale, {1, 1, 1}, k_pop).Easing(Ease::OutBack);
    if (!_tutorialData)
        return;
    Localized(*title).SetReference("Core", step->title);
    const auto& steps = _tutorialData->steps;
    const auto found = std::ranges::find(steps, step, [](const BattleTutorialStep& each) { return &each; });
    const auto count = static_cast<int>(steps.size());
    LocalizedText& localized = Localized(*progress);
    localized.Set("current-step", std::min(static_cast<int>(found - steps.begin()) + 1, count));
    localized.Set("step-count", count);
    localized.Refresh();
}

void BattleTutorialPresenter::ShowMessage(const std::string& entry)
{
    Localized(*message).SetReference("Core", entry);
    messageTimeline.SetTime(0);
    messageTimeline.Play();
}

BattleTutorialPresenter& AddBattleTutorial(SceneObject& parent, TutorialHint::Places places)
{
    const Building building;
    SceneObject& root = parent.AddChild("Tutorial", Fill());
    root.Add<CanvasGroup>().SetTakesTouches(false);
    auto& tutorial = root.Add<BattleTutorialPresenter>();

    // Beside the quit button.
    Plate& panel = AddPanel(root, Place{{0, 1}, {1, 1}, {1, 1}, {-28, -186}, {-226, 300}}, Surface::bone);
    tutorial.stepOverlayRoot = panel;
    Plate& head = AddPanel(
        panel, Top(k_titleHeight - 14),
        {.fill = Palette::chili, .line = Palette::ink, .ink = Palette::bone, .cut = 44});
    tutorial.title = AddText(head, Fill().Inset(75, 0).Left(20), Type{Type::Face::Display, 58}.Left());
    tutorial.title->SetWraps(false);
    tutorial.title->SetSmallestSize(34);
    tutorial.progress = AddText(head, At({1, 0.5F}, 110, 70).Left(40), Type{Type::Face::Display, 50}.Right());
    Localized(*tutorial.progress).SetReference("Core", "tutorial.progress");
    tutorial.taskArea = panel.Object().AddChild("Tasks", Fill());
    tutorial.taskArea->SetOffsets({30, 0}, {-44, -k_titleHeight + 4});
    panel.Object().SetActive(false);

    tutorial.hint = AddTutorialHint(root, std::move(places));
    Banner banner = AddBanner(root, {Palette::gold, Palette::ink, 200, 1.2F});
    tutorial.message = banner.words;
    tutorial.messageTimeline = std::move(banner.timeline);
    root.SetActive(false);
    return tutorial;
}

} // namespace ZUB
