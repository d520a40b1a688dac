#include "battle/runtime/BattleControllers.h"

#include "battle/content/IBattleSimulationModel.h"
#include "platform/async/CancellationToken.h"
#include "platform/frame/FrameLoop.h"

namespace ZUB
{

Platform::Task<> RunSpectatorBattleController::Run(
    std::shared_ptr<IBattleSimulationModel> battleSimulationModel,
    std::shared_ptr<IBattleNetworkAndTimeUpdater> networkAndTimeUpdater,
    std::shared_ptr<IBattleInputsUpdater> inputsUpdater, std::shared_ptr<IBattleAIUpdater> aiUpdater,
    Platform::FrameLoop& frameLoop, Platform::CancellationToken cancellation)
{
    cancellation.ThrowIfCancellationRequested();
    while (battleSimulationModel->GetCurrentTickType() != TickType::OutroIdle)
    {
        battleSimulationModel->UpdateSimulation(*networkAndTimeUpdater, inputsUpdater.get(), aiUpdater.get(), 0);
        co_await frameLoop.NextUpdate(cancellation);
    }
}

} // namespace ZUB
