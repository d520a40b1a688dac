#pragma once

#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/scene/Pose.h"
#include "views/battle/Accent.h"
#include "views/entities/Correction.h"

namespace ZUB
{

// Tracks the fighters and dramatic moments, for the camera and the arena. It rolls back along with the simulation, so
// that the partial tick at the end of a frame isn't counted again with the next full tick.
class BattleTracker
{
public:
    struct Moment
    {
        Platform::Pose local; // the player's battler
        Platform::Pose target;
        bool isLocalFelled = false;
        bool isTargetFelled = false;
        float shotShare = 0; // 0 to 1: how far the camera steps aside to show the player's own shot
        float tick = 0;      // the global tick that is shown, with its fraction
        Accent accent;
        int impactTick = -1000; // the tick at which the last impact flash began
    };

    explicit BattleTracker(int localBattlerIndex) : _localBattlerIndex(localBattlerIndex) {}

    void TickConfirmed(const ConfirmedTick& tick)
    {
        Advance(tick.battleModel, 1);
        _current.accent.crowdExcitement.Advance(tick.battleModel);
    }
    void TickPredicted(const PredictedTick& tick) { Advance(tick.battleModel, tick.factor); }
    void CreateSnapshot() { _snapshot = _current; }
    void RollbackToSnapshot() { _current = _snapshot; }
    // Smooths the fighters' positions after a rollback has corrected them, so that the camera doesn't jump.
    void CompleteFrame();

    const Moment& Current() const { return _current; }
    const Moment& Confirmed() const { return _snapshot; } // the state at the last snapshot
    int TargetBattlerIndex() const { return _targetBattlerIndex; }

private:
    void Advance(const BattleModel& model, float factor);
    void Accentuate(const BattleModel& model);

    static constexpr float k_keptCorrection = 0.93F; // the share of a correction that remains after each tick

    const int _localBattlerIndex;
    int _targetBattlerIndex = 0;
    Moment _current;
    Moment _snapshot;
    Correction _localPlace{k_keptCorrection};
    Correction _targetPlace{k_keptCorrection};
};

} // namespace ZUB
