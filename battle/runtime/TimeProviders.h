#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "platform/container/Inject.h"
#include "platform/frame/FrameLoop.h"

namespace ZUB
{

template <double (Platform::FrameLoop::*Clock)() const>
class FrameLoopTimeProvider final : public ITimeProvider
{
public:
    using Dependencies = Platform::Inject<Platform::FrameLoop>;
    // The frame loop must outlive this.
    explicit FrameLoopTimeProvider(const Platform::FrameLoop& frameLoop)
        : _frameLoop(frameLoop), _startTime((frameLoop.*Clock)())
    {}

    float GetTime() const override { return static_cast<float>((_frameLoop.*Clock)() - _startTime); }

private:
    const Platform::FrameLoop& _frameLoop;
    const double _startTime;
};

// Stands still with the game.
using EngineTimeProvider = FrameLoopTimeProvider<&Platform::FrameLoop::GameTime>;
// For battles that wait for nobody.
using EngineRealtimeProvider = FrameLoopTimeProvider<&Platform::FrameLoop::RealTime>;

class ManualTimeProvider final : public ITimeProvider
{
public:
    float time = 0;

    float GetTime() const override { return time; }
};

} // namespace ZUB
