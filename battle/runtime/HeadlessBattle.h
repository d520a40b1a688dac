#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "battle/runtime/BattleSimulationModel.h"
#include "battle/runtime/CircularPlayerInputs.h"
#include "battle/runtime/InputRecording.h"
#include "propagator/NodeGraph.h"

#include <optional>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

// Simulates a battle between AI players, without a screen or a clock.
class HeadlessBattle final : private IBattleNetworkAndTimeUpdater, private IBattleAIUpdater
{
public:
    // To test rollback, every frame also predicts this many ticks from wrong inputs. That must not change the result.
    HeadlessBattle(Platform::Jobs& jobs, int mispredictedTicks);

    // The input lists that the two players write to.
    CircularBattleInputs& Inputs() { return *_inputs; }
    void AddPlayer(std::unique_ptr<IBattleAIUpdater> player) { _players.push_back(std::move(player)); }

    // Before running the battle, call Model().CreateBattleModel with BattleInputs().
    BattleSimulationModel& Model() { return _model; }
    std::shared_ptr<const IBattleInputs> BattleInputs() const;

    // Runs one confirmed tick. Without predictions, the model then holds the confirmed state.
    void Step(bool predicts = true)
    {
        _predictedTicks = predicts ? _mispredictedTicks : 0;
        _model.UpdateSimulation(*this, nullptr, this, 0);
    }
    bool IsOver() const { return _finalState.has_value(); }
    // Runs to the end. Returns the state after the first tick in which the battle is over.
    const BattleState& Run()
    {
        while (!IsOver())
            Step();
        return *_finalState;
    }

    const InputRecording& Played(int player) const { return _played.at(static_cast<std::size_t>(player)); }

private:
    class PartlyKnownInputs;

    void SetReadyToStart() override {}
    AdjustedTime UpdateAndGetAdjustedTime() override;
    void SendMessages() override {}

    void Update(const BattleModel& battleModel) override;
    bool NeedsForecasts() const override;

    const int _mispredictedTicks;
    int _predictedTicks = 0; // ticks that the current frame predicts
    const std::shared_ptr<CircularBattleInputs> _inputs = std::make_shared<CircularBattleInputs>(2);
    const std::shared_ptr<PartlyKnownInputs> _knownInputs;
    std::vector<std::unique_ptr<IBattleAIUpdater>> _players;
    std::array<InputRecording, 2> _played;
    std::optional<BattleState> _finalState;

    Propagator::NodeGraph _nodeGraph;
    BattleSimulationModel _model;
};

// Loads everything that the battle uses, and blocks until it is done. For tools and tests.
void PreloadNow(
    IAssetsDatabaseLoader& assetsDatabase, const BattleDefinition& battleDefinition, Platform::FrameLoop& frameLoop);

} // namespace ZUB
