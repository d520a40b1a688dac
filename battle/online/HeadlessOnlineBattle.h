#pragma once

#include "battle/content/BattleSettings.h"
#include "battle/online/TransportInputAndTimeUpdater.h"
#include "battle/runtime/BattleSimulationModel.h"
#include "battle/runtime/CircularPlayerInputs.h"
#include "battle/runtime/ClientServerPlayerInputs.h"
#include "battle/runtime/LocalPlayerInputUpdater.h"
#include "propagator/NodeGraph.h"

namespace ZUB
{

// One player's side of an online battle, without a screen.
class HeadlessOnlineBattle final : private IBattleAIUpdater
{
public:
    // All arguments must outlive this object.
    HeadlessOnlineBattle(
        GameClient& client, const ITimeProvider& time, const Platform::FrameLoop& frames, Platform::Jobs& jobs,
        int localPlayerIndex);

    // The AI writes its inputs here after each confirmed tick, and they are pressed in the next frame. The first input
    // is Idle.
    CircularBattleInputs& Presses() { return _presses; }
    void SetPlayer(std::unique_ptr<IBattleAIUpdater> player) { _player = std::move(player); }

    // To begin the battle, call Model().CreateBattleModel with BattleInputs(), then SetReadyToStart.
    BattleSimulationModel& Model() { return _model; }
    const std::shared_ptr<ClientServerBattleInputs>& BattleInputs() const { return _inputs; }
    void SetReadyToStart() { _transport.SetReadyToStart(); }

    // Call it once a frame. Throws GameServerLost.
    void Frame();
    bool HasStarted() const { return _hasStarted; }
    // The state after the first tick in which the battle is over. It is the same for both players.
    const std::optional<BattleState>& FinalState() const { return _finalState; }

private:
    void Update(const BattleModel& battleModel) override;
    bool NeedsForecasts() const override { return _player && _player->NeedsForecasts(); }
    void Press();

    const std::shared_ptr<ClientServerBattleInputs> _inputs = std::make_shared<ClientServerBattleInputs>();
    const int _localPlayerIndex;
    TransportInputAndTimeUpdater _transport;
    LocalPlayerInputUpdater _localInput;
    CircularBattleInputs _presses{2};
    int _pressed = 0; // how many entries of _presses have been pressed
    std::unique_ptr<IBattleAIUpdater> _player;
    bool _hasStarted = false;
    std::optional<BattleState> _finalState;

    Propagator::NodeGraph _nodeGraph;
    BattleSimulationModel _model;
};

} // namespace ZUB
