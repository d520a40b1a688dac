#include "battle/runtime/BattleSimulationModel.h"

#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/IAssetsDatabase.h"
#include "battle/runtime/BattleDrivers.h"
#include "platform/base/Jobs.h"
#include "platform/base/Text.h"
#include "simulation/BattleModel.h"
#include "simulation/IBattleInputs.h"

#include <stdexcept>

namespace ZUB
{
namespace
{

constexpr int k_maxPredictionFrames = 30;

constexpr int k_maxCopies = 30; // the capacity of BattlerInputState::cards

void CheckDecks(const std::vector<BattlerData>& battlers)
{
    for (std::size_t id = 0; id < battlers.size(); id++)
        if (const auto copies = std::ssize(battlers[id].deck); copies > k_maxCopies)
            throw std::invalid_argument(Platform::Format(
                "Battler {0} has a deck of {1} card copies. A battle takes {2} at most.", id, copies, k_maxCopies));
}

} // namespace

void BattleSimulationModel::CreateBattleModel(
    const BattleDefinition& battleDefinition, const IBattleInitialSettings& battleInitialSettings,
    std::shared_ptr<const IBattleInputs> battleInputs, const IAssetsDatabaseLoader& assetsDatabase,
    const IBattleSimulationDatabasesCreator& databasesCreator)
{
    _currentLogicTick.Set(0);
    auto databases =
        std::make_shared<const BattleSimulationDatabases>(databasesCreator.Create(battleDefinition, assetsDatabase));
    if (databases->battlerDatabase)
        CheckDecks(databases->battlerDatabase->entries);
    _running = std::make_shared<ZUB::BattleModel>(
        std::move(databases), battleInitialSettings, std::move(battleInputs),
        [&jobs = _jobs](int count, const std::function<void(int)>& work) { jobs.ParallelFor(count, work); });
    _running->CreateSnapshot(_snapshot);
    _battleModel.Set(_running);
}

bool BattleSimulationModel::UpdateAndCheckIfBattleStarted(IBattleNetworkAndTimeUpdater& networkAndTimeUpdater)
{
    const int frame = networkAndTimeUpdater.UpdateAndGetAdjustedTime().frame;
    _adjustedFrame.Set(frame);
    networkAndTimeUpdater.SendMessages();
    return frame >= 0;
}

void BattleSimulationModel::UpdateSimulation(
    IBattleNetworkAndTimeUpdater& networkAndTimeUpdater, IBattleInputsUpdater* inputsUpdater,
    IBattleAIUpdater* aiUpdater, int inputDelayFrames)
{
    const auto [frame, fraction] = networkAndTimeUpdater.UpdateAndGetAdjustedTime();
    _adjustedFrame.Set(frame);
    if (inputsUpdater)
        inputsUpdater->Update(frame);
    networkAndTimeUpdater.SendMessages();

    ZUB::BattleModel& model = *_running;
    model.RollbackToSnapshot(_snapshot);
    _rollbackToSnapshot.Notify();
    RunConfirmedTicks(model, aiUpdater, frame - inputDelayFrames);
    RunPredictedTicks(model, frame - inputDelayFrames, fraction);
    _completeFrame.OnNext(&model);

    _currentLogicTick.Set(frame);
    _battleModel.ReactiveProperty()->SetValueAndForceNotify(_running);
}

void BattleSimulationModel::RunConfirmedTicks(ZUB::BattleModel& model, IBattleAIUpdater* aiUpdater, int presentTick)
{
    const IBattleInputs& inputs = *model.BattleInputs();
    const bool needsForecasts = !aiUpdater || aiUpdater->NeedsForecasts();
    const int firstTick = GetCurrentTick();
    // The first unconfirmed tick is read again each time, because the AI's input after a tick can confirm the next one.
    while (GetCurrentTick() < std::min(inputs.GetFirstUnconfirmedIndex(), presentTick))
    {
        model.Tick(needsForecasts);
        if (aiUpdater)
            aiUpdater->Update(model);
        _tickConfirmed.OnNext({model, _simulationIdToAssetIdMapper.Get().get()});
    }
    if (GetCurrentTick() == firstTick)
        return;
    model.CreateSnapshot(_snapshot);
    _createSnapshot.Notify();
}

void BattleSimulationModel::RunPredictedTicks(ZUB::BattleModel& model, int presentTick, float fraction)
{
    const int dueTick = fraction > 0 ? presentTick + 1 : presentTick;
    const int endTick = std::min(dueTick, GetCurrentTick() + k_maxPredictionFrames);
    while (GetCurrentTick() < endTick)
    {
        const float factor = GetCurrentTick() == presentTick ? fraction : 1;
        model.Tick(false);
        _tickPredicted.OnNext({model, _simulationIdToAssetIdMapper.Get().get(), factor});
    }
}

int BattleSimulationModel::GetCurrentTick() const
{
    return _running->BattleState().coreState.globalBattleState.globalTick;
}

TickType BattleSimulationModel::GetCurrentTickType() const
{
    return _running->BattleState().coreState.globalBattleState.tickType;
}

GameResult BattleSimulationModel::GetGameResult() const { return _running->BattleState().coreState.gameResult; }

int BattleSimulationModel::GetStatistics(int battlerIndex, SimulationEventTypes type) const
{
    const auto& battlers = _running->BattleState().coreState.battlers;
    return battlers.at(static_cast<std::size_t>(battlerIndex)).statistics.GetStatistics(type);
}

void BattleSimulationModel::ResetStatistics()
{
    _running->ResetStatistics();
    _snapshot.ResetStatistics(); // otherwise, the next rollback would restore the old statistics
}

void BattleSimulationModel::Dispose()
{
    _completeFrame.Dispose();
    _createSnapshot.DropObservers();
    _rollbackToSnapshot.DropObservers();
    _tickConfirmed.Dispose();
    _tickPredicted.Dispose();
    ModelBase::Dispose();
}

} // namespace ZUB
