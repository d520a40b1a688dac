#pragma once

#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/scene/Pose.h"
#include "views/battle/Accent.h"
#include "views/entities/Correction.h"

namespace ZUB
{

// What the camera and the arena follow. Goes back along with the simulation, so that the part of a tick at a frame's
// end never adds up.
class BattleTracker
{
public:
    struct Moment
    {
        Platform::Pose local; // the player's battler
        Platform::Pose target;
        bool isLocalFelled = false;
        bool isTargetFelled = false;
        float shotShare = 0; // of the way from which the player's own shot is seen best, from 0 to 1
        float tick = 0;      // global ticks that are shown, with the part of the last one
        Accent accent;
        int impactTick = -1000; // when the last impact began
    };

    explicit BattleTracker(int localBattlerIndex) : _localBattlerIndex(localBattlerIndex) {}

    void TickConfirmed(const ConfirmedTick& tick) { Advance(tick.battleModel, 1); }
    void TickPredicted(const PredictedTick& tick) { Advance(tick.battleModel, tick.factor); }
    void CreateSnapshot() { _snapshot = _current; }
    void RollbackToSnapshot() { _current = _snapshot; }
    // The camera takes its time with what a rollback has corrected.
    void CompleteFrame();

    const Moment& Current() const { return _current; }
    const Moment& Confirmed() const { return _snapshot; } // at the last snapshot
    int TargetBattlerIndex() const { return _targetBattlerIndex; }

private:
    void Advance(const BattleModel& model, float factor);
    void Accentuate(const BattleModel& model);

    static constexpr float k_calm = 0.93F; // of a correction is left after a tick

    const int _localBattlerIndex;
    int _targetBattlerIndex = 0;
    Moment _current;
    Moment _snapshot;
    Correction _localPlace{k_calm};
    Correction _targetPlace{k_calm};
};

} // namespace ZUB
