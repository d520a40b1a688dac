#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "platform/container/Inject.h"
#include "platform/frame/FrameLoop.h"

namespace ZUB
{

// In game time: stands still with the game.
class EngineTimeProvider final : public ITimeProvider
{
public:
    using Dependencies = Platform::Inject<Platform::FrameLoop>;
    explicit EngineTimeProvider(const Platform::FrameLoop& frameLoop)
        : _frameLoop(frameLoop), _startTime(frameLoop.GameTime())
    {}

    float GetTime() const override { return static_cast<float>(_frameLoop.GameTime() - _startTime); }

private:
    const Platform::FrameLoop& _frameLoop;
    double _startTime;
};

// For battles that wait for nobody.
class EngineRealtimeProvider final : public ITimeProvider
{
public:
    using Dependencies = Platform::Inject<Platform::FrameLoop>;
    explicit EngineRealtimeProvider(const Platform::FrameLoop& frameLoop)
        : _frameLoop(frameLoop), _startTime(frameLoop.RealTime())
    {}

    float GetTime() const override { return static_cast<float>(_frameLoop.RealTime() - _startTime); }

private:
    const Platform::FrameLoop& _frameLoop;
    double _startTime;
};

class ManualTimeProvider final : public ITimeProvider
{
public:
    float Time = 0;

    float GetTime() const override { return Time; }
};

} // namespace ZUB
