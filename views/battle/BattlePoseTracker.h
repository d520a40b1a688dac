#pragma once

#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/scene/Pose.h"

namespace ZUB
{

// Where the own battler and its target are to be seen, for the camera. Goes back along with the simulation, so that the
// part of a tick at a frame's end never adds up.
class BattlePoseTracker
{
public:
    struct Poses
    {
        Platform::Pose local;
        Platform::Pose target;
        float tick = 0; // global ticks that are shown, with the part of the last one
    };

    explicit BattlePoseTracker(int localBattlerIndex) : _localBattlerIndex(localBattlerIndex) {}

    void TickConfirmed(const ConfirmedTick& tick) { Advance(tick.battleModel, 1); }
    void TickPredicted(const PredictedTick& tick) { Advance(tick.battleModel, tick.factor); }
    void CreateSnapshot() { _snapshot = _poses; }
    void RollbackToSnapshot() { _poses = _snapshot; }

    const Poses& Current() const { return _poses; }
    const Poses& Confirmed() const { return _snapshot; } // at the last snapshot
    int TargetBattlerIndex() const { return _targetBattlerIndex; }

private:
    void Advance(const BattleModel& model, float factor);

    const int _localBattlerIndex;
    int _targetBattlerIndex = 0;
    Poses _poses;
    Poses _snapshot;
};

} // namespace ZUB
