#include "simulation/BattleModel.h"

#include "simulation/AIUpdate.h"
#include "simulation/BattleConstants.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleSnapshot.h"
#include "simulation/CardHand.h"
#include "simulation/CoreUpdate.h"
#include "simulation/ExactFloatingPoint.h"
#include "simulation/IBattleInitialSettings.h"
#include "simulation/InputUpdate.h"
#include "simulation/LevelScaling.h"

namespace ZUB
{
namespace
{

void InitializeBattler(
    int id, const BattlerData* data, const IBattleInitialSettings& settings, BattlerCoreState& core,
    BattlerInputState& input)
{
    const float side = id == 0 ? -1 : 1;
    core.position.value = {2 * side, 0};
    core.direction.value = {-side, 0};
    core.targeter.target = 1 - id;
    core.health.maxValue = settings.Health();
    core.stamina.value = settings.Stamina() * BattleConstants::TicksPerStamina;
    if (data)
    {
        core.state.stateId = data->introAction.stateId;
        core.health.maxValue = LevelScaling::Calculate(settings.Health(), data->level);
        CardHand::Deal(input, *data, settings.FixedDeckOrder());
    }
    core.health.value = core.health.maxValue;
    input.chosenInputTick = -1;
    input.inputBuffer.length = BattleConstants::InputBufferSize;
}

void InitializeBattle(
    BattleState& battleState, const BattleSimulationDatabases& databases, const IBattleInitialSettings& settings)
{
    battleState.coreState.globalBattleState =
        GlobalBattleState(settings.IsTraining(), TickType::Intro, settings.TimeLimitTicks());

    const auto& battlers = databases.battlerDatabase;
    const int count = battlers ? databases.BattlerCount() : 2;
    for (int id = 0; id < count; ++id)
        InitializeBattler(
            id, battlers ? &battlers->Item(id) : nullptr, settings, battleState.coreState.battlers[id],
            battleState.inputState.battlers[id]);
}

} // namespace

BattleModel::BattleModel(
    std::shared_ptr<const BattleSimulationDatabases> databases, const IBattleInitialSettings& battleInitialSettings,
    std::shared_ptr<const IBattleInputs> battleInputs, ParallelFor parallelFor)
    : _battleInputs(std::move(battleInputs)), _databases(std::move(databases)), _parallelFor(std::move(parallelFor))
{
    const ExactFloatingPoint exact;
    InitializeBattle(_battleState, *_databases, battleInitialSettings);
}

void BattleModel::Tick(bool runAISystems)
{
    const ExactFloatingPoint exact;
    _tempState.Clear();
    if (_battleInputs)
        InputUpdate::UpdateBeforeTick(_battleState, *_databases, *_battleInputs);
    CoreUpdate::Update(_battleState.coreState, *_databases, _tempState);
    if (_battleInputs)
        InputUpdate::UpdateAfterTick(_battleState, *_databases, _tempState);
    if (runAISystems)
        Forecast();
}

void BattleModel::Forecast()
{
    AIUpdate::CreateRequests(_battleState, *_databases, _tempState.predictionRequests);
    const int count = static_cast<int>(_tempState.predictionRequests.size());
    _tempState.predictionResults.resize(count);
    const auto predict = [this](int i) {
        _tempState.predictionResults[i] =
            AIUpdate::Predict(_battleState.coreState, *_databases, _tempState.predictionRequests[i]);
    };
    if (_parallelFor)
        _parallelFor(count, predict);
    else
        for (int i = 0; i < count; ++i)
            predict(i);
}

void BattleModel::CreateSnapshot(BattleSnapshot& snapshot) const { snapshot.CreateSnapshot(_battleState); }
void BattleModel::RollbackToSnapshot(const BattleSnapshot& snapshot) { snapshot.RollbackToSnapshot(_battleState); }
void BattleModel::ResetStatistics() { _battleState.ResetStatistics(); }

} // namespace ZUB
