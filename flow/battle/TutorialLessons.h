#pragma once

#include "battle/content/BattleTutorialData.h"

#include <memory>

namespace Platform
{
class Scope;
}

namespace ZUB
{

class IBattleSimulationModel;
class IBattleTutorialStepModel;
class IZUBEventApi;
class TutorialAIUpdater;

// Shows the tutorial's steps one after another, each until the player has done what it asks for.
class TutorialLessons
{
public:
    explicit TutorialLessons(Platform::Scope& container);

    // To be called after each step of the match runner. False after the last lesson.
    bool Update();

private:
    bool ShowNextStep(int tick);
    bool HasDoneStep() const;
    void CompleteStep(int tick);
    void ReportStandstill(int tick) const;
    const BattleTutorialStep& Step() const { return _data->steps[static_cast<std::size_t>(_stepIndex)]; }
    int StepCount() const { return static_cast<int>(_data->steps.size()); }

    std::shared_ptr<const BattleTutorialData> _data;
    std::shared_ptr<IBattleSimulationModel> _simulation;
    std::shared_ptr<IBattleTutorialStepModel> _model;
    std::shared_ptr<TutorialAIUpdater> _partner;
    std::shared_ptr<IZUBEventApi> _events;
    int _stepIndex = -1;
    int _framesUntilNextStep;
    bool _hasShownTitle = false;
};

} // namespace ZUB
