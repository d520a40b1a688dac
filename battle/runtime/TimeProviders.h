#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "platform/container/Inject.h"
#include "platform/frame/FrameLoop.h"

#include <chrono>

namespace ZUB
{

// Game time: stops while the game is paused, and doesn't change during a frame.
class EngineTimeProvider final : public ITimeProvider
{
public:
    using Dependencies = Platform::Inject<Platform::FrameLoop>;
    // The frame loop must outlive this.
    explicit EngineTimeProvider(const Platform::FrameLoop& frameLoop)
        : _frameLoop(frameLoop), _startTime(frameLoop.GameTime())
    {}

    float GetTime() const override { return static_cast<float>(_frameLoop.GameTime() - _startTime); }

private:
    const Platform::FrameLoop& _frameLoop;
    const double _startTime;
};

// For online battles, which can't be paused: real time at the moment of the call, for clock synchronisation.
class EngineRealtimeProvider final : public ITimeProvider
{
public:
    float GetTime() const override
    {
        return std::chrono::duration<float>(std::chrono::steady_clock::now() - _startTime).count();
    }

private:
    const std::chrono::steady_clock::time_point _startTime = std::chrono::steady_clock::now();
};

class ManualTimeProvider final : public ITimeProvider
{
public:
    float time = 0;

    float GetTime() const override { return time; }
};

} // namespace ZUB
