#pragma once

#include "battle/content/BattleInitialSettings.h"
#include "battle/content/ContentData.h"
#include "simulation/BattlerCoreState.h"

#include <string>
#include <vector>

namespace ZUB
{

class IBattleSimulationModel;

// Something that the player has to do three times. Texts are keys in the localization table "Core".
struct BattleTutorialTask
{
    static constexpr int ExpectedEventCount = 3;

    std::string text;
    std::string action; // describes the gesture to make
    SimulationEventTypes expectedEvent = SimulationEventTypes::Invalid;

    // Whether battler 0, the tutorial's player, has done the task since the statistics were last reset.
    bool Check(const IBattleSimulationModel& model) const;
};

// A step is complete when all its tasks are.
struct BattleTutorialStep
{
    std::string title;
    std::vector<BattleTutorialTask> tasks;
};

struct BattleTutorialData : ContentData
{
    std::string title;
    std::vector<BattleTutorialStep> steps;

    static const ZUB::BattleInitialSettings& BattleInitialSettings() { return ZUB::BattleInitialSettings::Training; }

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
