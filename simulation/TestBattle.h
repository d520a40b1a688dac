#pragma once

#include "simulation/BattleModel.h"
#include "simulation/BattleSnapshot.h"
#include "simulation/TestContent.h"

namespace ZUB
{

// A battle with the test content. Tests can run it, and put it into any state.
struct TestBattle
{
    std::shared_ptr<BattleSimulationDatabases> databases =
        std::make_shared<BattleSimulationDatabases>(TestContent::CreateDatabases());
    std::shared_ptr<TestContent::Inputs> inputs = std::make_shared<TestContent::Inputs>();
    BattleModel model;

    explicit TestBattle(const TestContent::Settings& settings = {}) : model(databases, settings, inputs) {}
    TestBattle(const TestContent::Settings& settings, std::shared_ptr<TestContent::Inputs> inputs)
        : inputs(std::move(inputs)), model(databases, settings, this->inputs)
    {}

    const CoreState& Core() const { return model.BattleState().coreState; }
    const BattlerCoreState& Battler(int id) const { return Core().battlers[id]; }
    const BattlerInputState& Input(int id) const { return model.BattleState().inputState.battlers[id]; }
    TickType Phase() const { return Core().globalBattleState.tickType; }
    int Tick() const { return Core().globalBattleState.globalTick; }

    void Run(int ticks)
    {
        for (int i = 0; i < ticks; ++i)
            model.Tick(false);
    }
    bool RunUntil(TickType phase, int most = 20000)
    {
        for (; most > 0 && Phase() != phase; --most)
            model.Tick(false);
        return Phase() == phase;
    }

    void Press(int player, GameInputActions code) { inputs->Set(player, Tick(), code); }

    void Edit(const std::function<void(BattleState&)>& change)
    {
        BattleState state = model.BattleState();
        change(state);
        BattleSnapshot snapshot;
        snapshot.CreateSnapshot(state);
        model.RollbackToSnapshot(snapshot);
    }
    void EditBattler(int id, const std::function<void(BattlerCoreState&)>& change)
    {
        Edit([&](BattleState& state) { change(state.coreState.battlers[id]); });
    }

    // Puts the battler into a state, at that state's `currentTick`. Clears the valid inputs of its former state.
    void Put(int id, int stateId, int currentTick = 0, int level = 0)
    {
        Edit([&](BattleState& state) {
            state.coreState.battlers[id].state = {stateId, level, currentTick};
            state.coreState.battlers[id].paused.ticks = 0;
            state.inputState.battlers[id].validInput = {};
        });
    }

    // Runs to the Normal phase, and puts the battlers this far apart on the x axis, facing each other.
    void StartFight(float distance)
    {
        RunUntil(TickType::Normal);
        Edit([&](BattleState& state) {
            state.coreState.battlers[0].position.value = {0, 0};
            state.coreState.battlers[1].position.value = {distance, 0};
        });
        Run(1);
    }
};

} // namespace ZUB
