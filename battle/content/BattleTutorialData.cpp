#include "battle/content/BattleTutorialData.h"

#include "battle/content/IBattleSimulationModel.h"
#include "platform/base/JsonReader.h"

namespace ZUB
{

bool BattleTutorialTask::Check(const IBattleSimulationModel& model) const
{
    return model.GetStatistics(0, expectedEvent) >= ExpectedEventCount;
}

static void Read(Platform::JsonReader& json, BattleTutorialTask& task)
{
    static constexpr Platform::EnumName<SimulationEventTypes> k_events[] = {
        {"DodgeExecuted", SimulationEventTypes::DodgeExecuted},
        {"BackdashExecuted", SimulationEventTypes::BackdashExecuted},
        {"HomingDashExecuted", SimulationEventTypes::HomingDashExecuted},
        {"NormalExecuted", SimulationEventTypes::NormalExecuted},
        {"SpecialExecuted", SimulationEventTypes::SpecialExecuted},
        {"SuperExecuted", SimulationEventTypes::SuperExecuted},
        {"MovementHit", SimulationEventTypes::MovementHit},
        {"MainNormalHit", SimulationEventTypes::MainNormalHit},
        {"BlockedHit", SimulationEventTypes::BlockedHit},
        {"SuperHit", SimulationEventTypes::SuperHit},
    };
    json.Required("text", task.text);
    json.Required("action", task.action);
    json.Required("expectedEvent", task.expectedEvent, k_events);
}

static void Read(Platform::JsonReader& json, BattleTutorialStep& step)
{
    json.Required("title", step.title);
    json.Required("tasks", step.tasks);
    if (step.tasks.empty())
        json.Fail("expected at least one task");
}

void BattleTutorialData::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Required("title", title);
    json.Required("tutorialSteps", steps);
}

} // namespace ZUB
