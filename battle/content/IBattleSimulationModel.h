#pragma once

#include "simulation/BattlerCoreState.h"
#include "simulation/GameResult.h"
#include "simulation/GlobalBattleState.h"

#include <memory>

namespace ZUB
{

class BattleModel;
class IAssetsDatabaseLoader;
class IBattleAIUpdater;
class IBattleInitialSettings;
class IBattleInputs;
class IBattleInputsUpdater;
class IBattleNetworkAndTimeUpdater;
class IBattleSimulationDatabasesCreator;
class ISimulationIdToAssetIdMapper;
struct BattleDefinition;

// Ticks from a press until the simulation reads it, unless the player has set another delay.
inline constexpr int k_defaultInputDelayFrames = 3;

// Runs one battle with rollback: confirmed ticks, then predicted ones, which are rolled back in the next frame.
class IBattleSimulationModel
{
public:
    virtual ~IBattleSimulationModel() = default;

    // Null before CreateBattleModel. Its state changes at every frame step.
    virtual const BattleModel* GetBattleModel() const = 0;

    virtual void SetSimulationIdToAssetIdMapper(std::shared_ptr<const ISimulationIdToAssetIdMapper> mapper) = 0;
    // Throws when a deck has more than 30 card copies.
    virtual void CreateBattleModel(
        const BattleDefinition& battleDefinition, const IBattleInitialSettings& battleInitialSettings,
        std::shared_ptr<const IBattleInputs> battleInputs, const IAssetsDatabaseLoader& assetsDatabase,
        const IBattleSimulationDatabasesCreator& databasesCreator) = 0;

    // Call this once a frame until it returns true, and UpdateSimulation from then on.
    virtual bool UpdateAndCheckIfBattleStarted(IBattleNetworkAndTimeUpdater& networkAndTimeUpdater) = 0;
    // Both the inputs updater and the AI updater may be null.
    virtual void UpdateSimulation(
        IBattleNetworkAndTimeUpdater& networkAndTimeUpdater, IBattleInputsUpdater* inputsUpdater,
        IBattleAIUpdater* aiUpdater, int inputDelayFrames) = 0;

    virtual int GetCurrentTick() const = 0;
    virtual TickType GetCurrentTickType() const = 0;
    virtual GameResult GetGameResult() const = 0;

    virtual int GetStatistics(int battlerIndex, SimulationEventTypes type) const = 0;
    virtual void ResetStatistics() = 0;
};

} // namespace ZUB
