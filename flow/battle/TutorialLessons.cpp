#include "flow/battle/TutorialLessons.h"

#include "battle/content/IBattleSimulationModel.h"
#include "battle/runtime/BattleTutorialStepModel.h"
#include "battle/runtime/TutorialAIUpdater.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/container/Scope.h"
#include "simulation/BattleModel.h"
#include "simulation/GameInputActions.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace ZUB
{
namespace
{

// Durations in frames.
constexpr int k_introduction = 300;
constexpr int k_titleBeforeFirstStep = 90;
constexpr int k_pauseBetweenSteps = 60;
constexpr int k_pauseAfterLastStep = 120;

// In ticks: how often analytics get an event while a player makes no progress, and when these events end.
constexpr int k_standstillInterval = 600;
constexpr int k_longestStandstill = 18000;

// What the AI partner has to do so that the player can practise this step.
TutorialAIUpdater::BotState PartnerFor(const BattleTutorialStep& step)
{
    for (const auto& task : step.tasks)
    {
        if (task.expectedEvent == SimulationEventTypes::BlockedHit)
            return TutorialAIUpdater::BotState::Attacking;
        if (task.expectedEvent == SimulationEventTypes::MovementHit)
            return TutorialAIUpdater::BotState::Defending;
    }
    return TutorialAIUpdater::BotState::Idle;
}

} // namespace

TutorialLessons::TutorialLessons(Platform::Scope& container)
    : _data(container.Resolve<BattleTutorialData>()), _simulation(container.Resolve<IBattleSimulationModel>()),
      _model(container.Resolve<IBattleTutorialStepModel>()), _partner(container.Resolve<TutorialAIUpdater>()),
      _events(container.Resolve<IZUBEventApi>()), _framesUntilNextStep(k_introduction)
{}

bool TutorialLessons::Update()
{
    const int tick = _simulation->GetCurrentTick();
    _model->SetStatistics(_simulation->GetBattleModel()->BattleState().coreState.battlers[0].statistics, tick);
    if (!_hasShownTitle && _framesUntilNextStep == k_titleBeforeFirstStep)
    {
        _hasShownTitle = true;
        _model->SetTutorialBattleData(_data);
    }

    if (_framesUntilNextStep > 0)
        return --_framesUntilNextStep > 0 || ShowNextStep(tick);
    if (HasDoneStep())
        CompleteStep(tick);
    else
        ReportStandstill(tick);
    return true;
}

bool TutorialLessons::ShowNextStep(int tick)
{
    if (++_stepIndex >= StepCount())
        return false;
    _model->SetBattleTutorialStepData(&Step(), tick);
    _simulation->ResetStatistics();
    _partner->SetBotState(PartnerFor(Step()));
    return true;
}

// False in the middle of a move, even if all tasks are done.
bool TutorialLessons::HasDoneStep() const
{
    const auto& valid = _simulation->GetBattleModel()->BattleState().inputState.battlers[0].validInput;
    const bool isFree =
        valid.Has(static_cast<int>(GameInputActions::Idle)) || valid.Has(static_cast<int>(GameInputActions::Guard));
    return isFree && std::ranges::all_of(Step().tasks, [&](const auto& task) { return task.Check(*_simulation); });
}

void TutorialLessons::CompleteStep(int tick)
{
    _events->WriteEvent("battle_tutorial_step_complete", {{"index", _stepIndex}});
    _framesUntilNextStep = _stepIndex == StepCount() - 1 ? k_pauseAfterLastStep : k_pauseBetweenSteps;
    _partner->SetBotState(TutorialAIUpdater::BotState::Idle);
    _model->SetBattleTutorialStepData(nullptr, tick);
}

void TutorialLessons::ReportStandstill(int tick) const
{
    const int ticks = tick - _model->GetLastTaskProgressTick();
    if (ticks < k_standstillInterval || ticks > k_longestStandstill || ticks % k_standstillInterval != 0)
        return;
    const std::vector<int> counts = _model->GetTaskEventCounts();
    std::string list;
    for (const int count : counts)
        list += (list.empty() ? "" : ",") + std::to_string(count);
    Platform::Log::Warning(Platform::Format(
        "Tutorial step {0} has not made progress in {1} ticks. Event counts: [{2}]", _stepIndex, ticks, list));
    _events->WriteEvent(
        "battle_tutorial_step_too_long", {{"index", _stepIndex}, {"ticksSinceProgress", ticks}, {"progress", counts}});
}

} // namespace ZUB
