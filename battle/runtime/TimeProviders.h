#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "platform/container/Inject.h"
#include "platform/frame/FrameLoop.h"

#include <chrono>

namespace ZUB
{

// Game time without the time that the application was paused, so that no fight is lost behind a minimised window.
class EngineTimeProvider final : public ITimeProvider
{
public:
    using Dependencies = Platform::Inject<Platform::FrameLoop>;
    // The frame loop must outlive this.
    explicit EngineTimeProvider(Platform::FrameLoop& frameLoop)
        : _frameLoop(frameLoop), _startTime(frameLoop.GameTime()), _pauseTime(_startTime),
          _paused(frameLoop.On(Platform::FrameEvent::Paused, [this] { _pauseTime = _frameLoop.GameTime(); })),
          _resumed(
              frameLoop.On(Platform::FrameEvent::Resumed, [this] { _startTime += _frameLoop.GameTime() - _pauseTime; }))
    {}
    EngineTimeProvider(const EngineTimeProvider&) = delete;
    EngineTimeProvider& operator=(const EngineTimeProvider&) = delete;

    float GetTime() const override
    {
        return static_cast<float>((_frameLoop.IsPaused() ? _pauseTime : _frameLoop.GameTime()) - _startTime);
    }

private:
    const Platform::FrameLoop& _frameLoop;
    double _startTime; // moves on by the length of each pause
    double _pauseTime; // when the last pause began
    Platform::DisposableHandle _paused;
    Platform::DisposableHandle _resumed;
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
