#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "battle/runtime/PlayerInputs.h"

namespace ZUB
{

// Copies one player's inputs to another player. Call it after the updater that writes the source player's inputs.
class MirrorInputUpdater final : public IBattleInputsUpdater
{
public:
    // `battleInputs` must outlive this object.
    MirrorInputUpdater(BattleInputs& battleInputs, int sourcePlayerIndex, int targetPlayerIndex)
        : _battleInputs(battleInputs), _sourcePlayerIndex(sourcePlayerIndex), _targetPlayerIndex(targetPlayerIndex)
    {}

    // Copies all inputs up to and including this frame's.
    void Update(int frame) override
    {
        IPlayerInputs& target = *_battleInputs.GetPlayerInputs(_targetPlayerIndex);
        while (_lastAddedLocalInputFrame < frame)
        {
            _lastAddedLocalInputFrame++;
            target.SetInput(
                _lastAddedLocalInputFrame, _battleInputs.GetInput(_lastAddedLocalInputFrame, _sourcePlayerIndex));
        }
    }

private:
    BattleInputs& _battleInputs;
    const int _sourcePlayerIndex;
    const int _targetPlayerIndex;
    int _lastAddedLocalInputFrame = -1;
};

} // namespace ZUB
