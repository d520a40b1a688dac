#include "battle/runtime/RecordedPlayer.h"

#include "battle/runtime/CircularPlayerInputs.h"
#include "simulation/BattleModel.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{

RecordedPlayer::RecordedPlayer(CircularBattleInputs& battleInputs, int playerIndex, InputRecording recording)
    : _inputs(*battleInputs.GetPlayerInputs(playerIndex)), _recording(std::move(recording))
{
    Write(0);
}

void RecordedPlayer::Update(const BattleModel& battleModel)
{
    Write(battleModel.BattleState().coreState.globalBattleState.globalTick);
}

void RecordedPlayer::Write(int tick)
{
    const auto input = _recording.find(tick);
    _inputs.SetInput(tick, input == _recording.end() ? static_cast<int>(GameInputActions::Idle) : input->second);
}

} // namespace ZUB
