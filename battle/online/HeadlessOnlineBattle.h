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
    // All must outlive this.
    HeadlessOnlineBattle(
        GameClient& client, const ITimeProvider& time, const Platform::FrameLoop& frames, Platform::Jobs& jobs,
        int localPlayerIndex);

    // Who plays writes here, after each confirmed tick, and it is pressed in the next frame. The first input is Idle.
    CircularBattleInputs& Presses() { return _presses; }
    void SetPlayer(std::unique_ptr<IBattleAIUpdater> player) { _player = std::move(player); }

    // After its CreateBattleModel, given BattleInputs(), and SetReadyToStart, the battle can begin.
    BattleSimulationModel& Model() { return _model; }
    const std::shared_ptr<ClientServerBattleInputs>& BattleInputs() const { return _inputs; }
    void SetReadyToStart() { _transport.SetReadyToStart(); }

    // Call it once a frame. Throws GameServerLost.
    void Frame();
    bool HasStarted() const { return _hasStarted; }
    // That after the first tick in which the battle is over, which is the same for both players.
    const std::optional<BattleState>& FinalState() const { return _finalState; }

private:
    void Update(const BattleModel& battleModel) override;
    bool NeedsForecasts() const override { return _player && _player->NeedsForecasts(); }
    void Press();

    static constexpr int k_inputDelay = 3; // ticks, as in the game

    const std::shared_ptr<ClientServerBattleInputs> _inputs = std::make_shared<ClientServerBattleInputs>();
    const int _localPlayerIndex;
    TransportInputAndTimeUpdater _transport;
    LocalPlayerInputUpdater _localInput;
    CircularBattleInputs _presses{2};
    int _pressed = 0; // of them
    std::unique_ptr<IBattleAIUpdater> _player;
    bool _hasStarted = false;
    std::optional<BattleState> _finalState;

    Propagator::NodeGraph _nodeGraph;
    BattleSimulationModel _model;
};

} // namespace ZUB
