#pragma once

#include "battle/runtime/BattleDrivers.h"

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

// Converts seconds to ticks. While the frame rate is steady, ticks are aligned with the frames, so that every frame
// shows the same number of ticks.
class BattleClock
{
public:
    // Tick 0 is due when the time and the offset, both in seconds, add up to 0.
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
