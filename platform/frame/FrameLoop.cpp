#include "platform/frame/FrameLoop.h"

#include "platform/async/Failure.h"
#include "platform/base/Bin.h"
#include "platform/frame/FramePace.h"

#include <algorithm>

namespace Platform
{
namespace
{

using std::chrono::system_clock;

constexpr double k_longestGameStep = 0.3;
// Allows for rounding errors in sums of frame durations.
constexpr double k_roundingTolerance = 1e-6;

template <typename TimePoint>
TimePoint After(TimePoint time, double seconds)
{
    return time + std::chrono::duration_cast<typename TimePoint::duration>(std::chrono::duration<double>(seconds));
}

} // namespace

FrameLoop::FrameLoop() : _utcNow(system_clock::now()) {}

DisposableHandle FrameLoop::On(FrameEvent event, std::function<void()> function)
{
    return EventOf(event).Subscribe(
        [function = std::move(function)] { CallAndLogFailure("A part of the frame failed", function); });
}

void FrameLoop::Post(std::function<void()> function)
{
    const std::lock_guard lock(_postedMutex);
    _posted.push_back(std::move(function));
}

Task<> FrameLoop::NextUpdate(CancellationToken token) { return _updates.Wait(std::move(token)); }

Task<> FrameLoop::Until(std::function<bool()> condition, CancellationToken token)
{
    return _updates.Wait(std::move(token), std::move(condition));
}

Task<> FrameLoop::Delay(double seconds, CancellationToken token)
{
    return Until(
        [this, end = _gameTime + seconds - k_roundingTolerance] { return _gameTime >= end; }, std::move(token));
}

Task<> FrameLoop::DelayRealTime(double seconds, CancellationToken token)
{
    return Until(
        [this, end = _realTime + seconds - k_roundingTolerance] { return _realTime >= end; }, std::move(token));
}

void FrameLoop::SetUtcNow(system_clock::time_point now)
{
    _utcNow = now;
    _followsSystemDate = false;
}

void FrameLoop::Step(double seconds)
{
    AdvanceClocks(seconds);

    _abandonedWaits.Fail();
    Raise(FrameEvent::Input);
    RunPosted();
    Raise(FrameEvent::Completions);

    _updates.Resume();
    Raise(FrameEvent::Update);
    Raise(FrameEvent::PostUpdate);
    Raise(FrameEvent::LateUpdate);
    Raise(FrameEvent::PostLateUpdate);

    Raise(FrameEvent::Layout);
    Raise(FrameEvent::Draw);
    Bin::Empty();
}

void FrameLoop::AdvanceClocks(double seconds)
{
    _unscaledFrameDuration = seconds;
    _frameDuration = std::min(seconds, k_longestGameStep) * _timeScale;
    _realTime += _unscaledFrameDuration;
    _gameTime += _frameDuration;
    _utcNow = _followsSystemDate ? system_clock::now() : After(_utcNow, seconds);
    ++_frameCount;
}

void FrameLoop::RunPosted()
{
    std::vector<std::function<void()>> posted;
    {
        const std::lock_guard lock(_postedMutex);
        posted.swap(_posted);
    }
    for (const auto& function : posted)
        CallAndLogFailure("A posted function failed", function);
}

void FrameLoop::Run()
{
    using Clock = std::chrono::steady_clock;
    FramePace pace;
    auto lastStart = Clock::now();
    while (!_hasQuit)
    {
        const auto start = Clock::now();
        Step(std::chrono::duration<double>(start - lastStart).count());
        lastStart = start;
        pace.Wait(_targetFrameRate);
    }
}

void FrameLoop::Quit()
{
    if (!std::exchange(_hasQuit, true))
        Raise(FrameEvent::Quit);
}

void FrameLoop::SetPaused(bool isPaused)
{
    if (std::exchange(_isPaused, isPaused) != isPaused)
        Raise(isPaused ? FrameEvent::Paused : FrameEvent::Resumed);
}

void FrameLoop::SetFocused(bool isFocused)
{
    if (std::exchange(_isFocused, isFocused) != isFocused)
        Raise(isFocused ? FrameEvent::FocusGained : FrameEvent::FocusLost);
}

} // namespace Platform
