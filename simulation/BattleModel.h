#pragma once

#include "simulation/BattleState.h"
#include "simulation/TempState.h"

#include <functional>
#include <memory>

namespace ZUB
{

class BattleSnapshot;
class IBattleInitialSettings;
class IBattleInputs;
struct BattleSimulationDatabases;

// Calls work(0) to work(count - 1), on any threads and in any order, and returns when all are done.
using ParallelFor = std::function<void(int count, const std::function<void(int)>& work)>;

// One battle, advanced tick by tick. The same databases, settings and inputs give the same bits on every machine.
class BattleModel
{
public:
    // If the inputs are null, nobody acts. Without `parallelFor`, forecasts run one after another.
    BattleModel(
        std::shared_ptr<const BattleSimulationDatabases> databases, const IBattleInitialSettings& battleInitialSettings,
        std::shared_ptr<const IBattleInputs> battleInputs, ParallelFor parallelFor = {});

    const BattleSimulationDatabases& Databases() const { return *_databases; }
    const std::shared_ptr<const IBattleInputs>& BattleInputs() const { return _battleInputs; }
    const ZUB::BattleState& BattleState() const { return _battleState; }
    const ZUB::TempState& TempState() const { return _tempState; } // results of the last tick

    // With runAISystems, TempState() afterwards holds a forecast for every action that a battler could start.
    void Tick(bool runAISystems);

    void CreateSnapshot(BattleSnapshot& snapshot) const;
    void RollbackToSnapshot(const BattleSnapshot& snapshot);
    void ResetStatistics();

private:
    void Forecast();

    std::shared_ptr<const IBattleInputs> _battleInputs;
    std::shared_ptr<const BattleSimulationDatabases> _databases;
    ParallelFor _parallelFor;
    ZUB::BattleState _battleState;
    ZUB::TempState _tempState;
};

} // namespace ZUB
