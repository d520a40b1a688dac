#pragma once

#include "battle/runtime/BattleDrivers.h"

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

// Turns seconds into ticks. While the game draws at a steady rate, ticks are drawn towards the drawn frames, so that
// each shows as many ticks as the one before.
class BattleClock
{
public:
    // Tick 0 is due when the time and the offset, both in seconds, add up to nothing.
    BattleClock(const Platform::FrameLoop& frameLoop, float offset) : _frameLoop(frameLoop), _offset(offset) {}

    float Offset() const { return _offset; }
    void SetOffset(float offset) { _offset = offset; }

    bool IsSteady() const { return _stableFrames > k_stableFrames; }

    // Call it once a frame.
    AdjustedTime Advance(float time);

private:
    static constexpr int k_stableFrames = 30;

    void CountStableFrame();

    const Platform::FrameLoop& _frameLoop;
    float _offset;
    int _stableFrames = 0;
};

} // namespace ZUB
