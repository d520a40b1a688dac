#pragma once

#include "battle/content/IBattleSimulationModel.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/reactive/Subject.h"
#include "propagator/ModelBase.h"
#include "simulation/BattleSnapshot.h"

namespace Platform
{
class Jobs;
}

namespace ZUB
{

// Runs a battle with rollback: every frame, it restores the last confirmed state, runs the ticks for which both
// players' inputs are known by now, and predicts the rest.
class BattleSimulationModel final : public Propagator::ModelBase,
                                    public IBattleSimulationModel,
                                    public IObservableBattleSimulationModel
{
public:
    using Dependencies = Platform::Inject<Propagator::NodeGraph, Propagator::PriorityInterval, Platform::Jobs>;
    BattleSimulationModel(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, Platform::Jobs& jobs)
        : ModelBase(nodeGraph, priorityInterval), _jobs(jobs)
    {}

    void Dispose() override;

    const ZUB::BattleModel* GetBattleModel() const override { return _running.get(); }

    void SetSimulationIdToAssetIdMapper(std::shared_ptr<const ISimulationIdToAssetIdMapper> mapper) override
    {
        _simulationIdToAssetIdMapper.Set(std::move(mapper));
    }
    void CreateBattleModel(
        const BattleDefinition& battleDefinition, const IBattleInitialSettings& battleInitialSettings,
        std::shared_ptr<const IBattleInputs> battleInputs, const IAssetsDatabaseLoader& assetsDatabase,
        const IBattleSimulationDatabasesCreator& databasesCreator) override;

    bool UpdateAndCheckIfBattleStarted(IBattleNetworkAndTimeUpdater& networkAndTimeUpdater) override;
    void UpdateSimulation(
        IBattleNetworkAndTimeUpdater& networkAndTimeUpdater, IBattleInputsUpdater* inputsUpdater,
        IBattleAIUpdater* aiUpdater, int inputDelayFrames) override;

    int GetCurrentTick() const override;
    TickType GetCurrentTickType() const override;
    GameResult GetGameResult() const override;
    int GetStatistics(int battlerIndex, SimulationEventTypes type) const override;
    void ResetStatistics() override;

    const SharedValue<std::shared_ptr<const ISimulationIdToAssetIdMapper>>& SimulationIdToAssetIdMapper() const override
    {
        return _simulationIdToAssetIdMapper.Value();
    }
    const SharedValue<int>& CurrentLogicTick() const override { return _currentLogicTick.Value(); }
    const SharedValue<std::shared_ptr<const ZUB::BattleModel>>& BattleModel() const override
    {
        return _battleModel.Value();
    }
    const SharedValue<int>& AdjustedFrame() const override { return _adjustedFrame.Value(); }

    Platform::IStream<ConfirmedTick>& TickConfirmed() override { return _tickConfirmed; }
    Platform::IStream<PredictedTick>& TickPredicted() override { return _tickPredicted; }
    Platform::Notifier& RollbackToSnapshot() override { return _rollbackToSnapshot; }
    Platform::Notifier& CreateSnapshot() override { return _createSnapshot; }
    Platform::IStream<const ZUB::BattleModel*>& CompleteFrame() override { return _completeFrame; }

private:
    void RunConfirmedTicks(ZUB::BattleModel& model, IBattleAIUpdater* aiUpdater, int presentTick);
    void RunPredictedTicks(ZUB::BattleModel& model, int presentTick, float fraction);

    Platform::Jobs& _jobs;
    std::shared_ptr<ZUB::BattleModel> _running;
    BattleSnapshot _snapshot; // the state after the last confirmed tick

    Field<int> _adjustedFrame{*this, -1800};
    Field<std::shared_ptr<const ZUB::BattleModel>> _battleModel{*this};
    Field<int> _currentLogicTick{*this};
    Field<std::shared_ptr<const ISimulationIdToAssetIdMapper>> _simulationIdToAssetIdMapper{*this};

    Platform::Subject<const ZUB::BattleModel*> _completeFrame;
    Platform::Notifier _createSnapshot;
    Platform::Notifier _rollbackToSnapshot;
    Platform::Subject<ConfirmedTick> _tickConfirmed;
    Platform::Subject<PredictedTick> _tickPredicted;
};

} // namespace ZUB
