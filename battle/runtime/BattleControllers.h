#pragma once

#include "platform/async/Task.h"

#include <memory>

namespace Platform
{
class CancellationToken;
class FrameLoop;
}

namespace ZUB
{

class IBattleAIUpdater;
class IBattleInputsUpdater;
class IBattleNetworkAndTimeUpdater;
class IBattleSimulationModel;

// Tag types by which navigation nodes refer to the screens of a battle.
struct BattleController
{};
struct BattleLoadingController
{};

// Runs a battle that the player only watches, one step each frame.
struct RunSpectatorBattleController
{
    // The task completes when the battle is over. The model and the updaters may belong to the battle's scope, which
    // has to stay open until then.
    static Platform::Task<>
    Run(std::shared_ptr<IBattleSimulationModel> battleSimulationModel,
        std::shared_ptr<IBattleNetworkAndTimeUpdater> networkAndTimeUpdater,
        std::shared_ptr<IBattleInputsUpdater> inputsUpdater, std::shared_ptr<IBattleAIUpdater> aiUpdater,
        Platform::FrameLoop& frameLoop, Platform::CancellationToken cancellation);
};

} // namespace ZUB
