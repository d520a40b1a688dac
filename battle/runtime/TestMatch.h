#pragma once

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/runtime/BattleDrivers.h"
#include "battle/runtime/BattleSimulationModel.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/NodeGraph.h"
#include "simulation/BattleModel.h"
#include "simulation/TestContent.h"

namespace ZUB
{

struct TestClock final : IBattleNetworkAndTimeUpdater
{
    AdjustedTime now;

    void SetReadyToStart() override {}
    AdjustedTime UpdateAndGetAdjustedTime() override { return now; }
    void SendMessages() override {}
};

// For tests: a BattleSimulationModel with the simulation's test content and a manual clock.
struct TestMatch : IBattleSimulationDatabasesCreator
{
    Platform::FrameLoop frameLoop;
    Platform::Jobs jobs{1};
    Platform::Assets assets{frameLoop, jobs};
    AssetsDatabase database{assets};
    Propagator::NodeGraph graph;
    BattleSimulationModel model{graph, {1000, 9000}, jobs};
    TestClock clock;
    BattleSimulationDatabases databases = TestContent::CreateDatabases();

    BattleSimulationDatabases Create(const BattleDefinition&, const IAssetsDatabase&) const override
    {
        return databases;
    }

    void Begin(std::shared_ptr<const IBattleInputs> inputs, const TestContent::Settings& settings = {})
    {
        model.CreateBattleModel({}, settings, std::move(inputs), database, *this);
    }
    void Frame(int frame, float fraction = 0, int inputDelay = 0, IBattleAIUpdater* ai = nullptr)
    {
        clock.now = {frame, fraction};
        NullBattleAIUpdater none;
        model.UpdateSimulation(clock, nullptr, ai ? ai : &none, inputDelay);
    }
};

} // namespace ZUB
