#pragma once

#include "platform/scene/Template.h"
#include "platform/tween/Sequence.h"
#include "propagator/IValue.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"
#include "simulation/GameInputActions.h"
#include "views/battle/hud/TutorialHint.h"

#include <memory>
#include <string>

namespace Platform
{
class Text;
}

namespace ZUB
{

struct BattleTutorialData;
struct BattleTutorialStep;
struct BattleTutorialTask;

struct BattleTutorialInput
{
    SharedValue<std::shared_ptr<const ZUB::BattleTutorialData>> battleTutorialData;
    SharedValue<std::shared_ptr<const ZUB::BattleTutorialStep>> battleTutorialStep;
    SharedValue<std::shared_ptr<const BattleTutorialTask>> pendingBattleTutorialTask;
    std::shared_ptr<Propagator::IValueMap<int, int>> taskEventCounts; // the keys are the tasks' indexes in the step
    SharedValue<int> lastTaskProgressTick;
    SharedValue<GameInputActions> fittingSuper; // a super that the hand allows, or Invalid
    SharedValue<bool> canPlaySuper;             // there is enough stamina for fittingSuper
};

// A line of the lesson: what to do, how, and how often it has been done.
class BattleTutorialTaskPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Text> text;
    Platform::Ref<Platform::Text> action;
    Platform::Ref<Platform::Text> progress;

    void Present(
        Propagator::NodeGroupComposer& composer, const BattleTutorialTask& task, const SharedValue<int>& eventCount);

private:
    void SetEventCount(int eventCount);
    void SetComplete(bool complete);
};

BattleTutorialTaskPresenter& BuildBattleTutorialTask(Platform::SceneObject& root);
inline constexpr Platform::Template<BattleTutorialTaskPresenter> k_battleTutorialTask{
    "Tutorial task", BuildBattleTutorialTask};

// The lessons of the first fight: what the player has to do, and a finger that shows how.
class BattleTutorialPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> stepOverlayRoot;
    Platform::Ref<Platform::Text> title;
    Platform::Ref<Platform::Text> progress;
    Platform::Ref<Platform::SceneObject> taskArea;
    Platform::Ref<Platform::Text> message;
    Platform::Sequence messageTimeline;
    Platform::Ref<TutorialHint> hint;

    void Present(Propagator::NodeGroupComposer& composer, const BattleTutorialInput& input);

    static float HeightOf(const BattleTutorialStep& step);

private:
    void SetBattleTutorialData(std::shared_ptr<const BattleTutorialData> data);
    void SetBattleTutorialStep(const BattleTutorialStep* step);
    void ShowMessage(const std::string& entry);

    std::shared_ptr<const BattleTutorialData> _tutorialData;
};

BattleTutorialPresenter& AddBattleTutorial(Platform::SceneObject& parent, TutorialHint::Places places);

} // namespace ZUB
