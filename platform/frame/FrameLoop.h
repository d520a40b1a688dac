#pragma once

#include "platform/async/AbandonedWaits.h"
#include "platform/async/Task.h"
#include "platform/async/WaitList.h"
#include "platform/reactive/Notifier.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdint>
#include <functional>
#include <mutex>
#include <vector>

namespace Platform
{

// The events that hooks can subscribe to: first the phases of a frame, in their order, then application events.
enum class FrameEvent
{
    Input,
    Completions, // finished loads, and answers from the network and services
    Update,
    PostUpdate,
    LateUpdate,
    PostLateUpdate,
    Layout,
    Draw,

    Paused,
    Resumed,
    FocusGained,
    FocusLost,
    Quit,
};

// The main loop with the game's clocks. Times are in seconds and constant within a frame.
class FrameLoop
{
public:
    FrameLoop();
    FrameLoop(const FrameLoop&) = delete;
    FrameLoop& operator=(const FrameLoop&) = delete;

    // Hooks are called in the order of adding. A hook that is added during its own event is first called when the
    // event next occurs. If a hook throws, the exception is logged, and the frame goes on.
    DisposableHandle On(FrameEvent event, std::function<void()> function);

    // Runs the function on the main thread at the next frame's start. Any thread may call this.
    void Post(std::function<void()> function);

    // These tasks end during a later Step, never inside the call, unless the token is already cancelled.
    Task<> NextUpdate(CancellationToken token);
    // Checks the condition once per frame, from the next update on.
    Task<> Until(std::function<bool()> condition, CancellationToken token);
    Task<> Delay(double seconds, CancellationToken token);         // in game time
    Task<> DelayRealTime(double seconds, CancellationToken token); // in real time

    // Seconds since the start. Game time follows the time scale, and advances by at most 0.3 s per frame.
    double GameTime() const { return _gameTime; }
    double RealTime() const { return _realTime; }
    double FrameDuration() const { return _frameDuration; }                 // in game time
    double UnscaledFrameDuration() const { return _unscaledFrameDuration; } // in real time
    std::int64_t FrameCount() const { return _frameCount; }
    std::chrono::system_clock::time_point UtcNow() const { return _utcNow; }

    void SetTimeScale(double scale) { _timeScale = scale; }
    // Frames a second.
    int TargetFrameRate() const { return _targetFrameRate; }
    void SetTargetFrameRate(int rate) { _targetFrameRate = std::max(rate, 1); }

    // For tests: from now on, UTC time advances with the frames instead of the system clock.
    void SetUtcNow(std::chrono::system_clock::time_point now);

    // Runs one frame, which lasts this many seconds of real time.
    void Step(double seconds);
    // Runs frames at the target rate until Quit is called.
    void Run();
    // Ends the loop after the current frame.
    void Quit();
    bool HasQuit() const { return _hasQuit; }

    // Called by the window. Frames go on while the application is paused.
    void SetPaused(bool isPaused);
    void SetFocused(bool isFocused);
    bool IsPaused() const { return _isPaused; }
    bool IsFocused() const { return _isFocused; }

private:
    Notifier& EventOf(FrameEvent event) { return _events[static_cast<std::size_t>(event)]; }
    void Raise(FrameEvent event) { EventOf(event).Notify(); }
    void AdvanceClocks(double seconds);
    void RunPosted();

    static constexpr std::size_t k_eventCount = static_cast<std::size_t>(FrameEvent::Quit) + 1;
    std::array<Notifier, k_eventCount> _events;

    std::mutex _postedMutex;
    std::vector<std::function<void()>> _posted;

    double _gameTime = 0;
    double _realTime = 0;
    double _frameDuration = 0;
    double _unscaledFrameDuration = 0;
    double _timeScale = 1;
    std::int64_t _frameCount = 0;
    int _targetFrameRate = 60;
    std::chrono::system_clock::time_point _utcNow;
    bool _followsSystemDate = true;

    bool _isPaused = false;
    bool _isFocused = true;
    bool _hasQuit = false;

    // Declared last, and so destroyed first: the coroutines that wait in them may still use the other members.
    WaitList _updates;
    AbandonedWaits _abandonedWaits;
};

} // namespace Platform
