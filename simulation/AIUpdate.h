#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/TempState.h"

namespace ZUB
{

// Forecasts for the AI: for every action that a battler could start now, simulates the battle without further inputs.
struct AIUpdate
{
    static void CreateRequests(
        const BattleState& battle, const BattleSimulationDatabases& databases,
        std::vector<PredictionRequest>& requests);

    static PredictionResult
    Predict(const CoreState& now, const BattleSimulationDatabases& databases, const PredictionRequest& request);
};

} // namespace ZUB
