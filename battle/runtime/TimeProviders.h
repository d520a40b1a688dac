#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "platform/container/Inject.h"
#include "platform/frame/FrameLoop.h"

#include <chrono>

namespace ZUB
{

// Stands still with the game, and during a frame.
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

// For battles that wait for nobody: the time of the call, so that two games can set their clocks by each other.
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
