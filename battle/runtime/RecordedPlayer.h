#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "battle/runtime/InputRecording.h"

namespace ZUB
{

class CircularBattleInputs;
class IPlayerInputs;

// Replays a player's recorded inputs.
class RecordedPlayer final : public IBattleAIUpdater
{
public:
    // `battleInputs` must outlive this object.
    RecordedPlayer(CircularBattleInputs& battleInputs, int playerIndex, InputRecording recording);

    void Update(const BattleModel& battleModel) override;
    bool NeedsForecasts() const override { return false; }

private:
    void Write(int tick);

    IPlayerInputs& _inputs;
    const InputRecording _recording;
};

} // namespace ZUB
