#include "platform/tween/Timeline.h"

#include "platform/async/Failure.h"
#include "platform/tween/TweenList.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace Platform::Detail
{

void Timeline::Add(double start, const Motion& motion, std::function<void()> then)
{
    const auto shared = std::make_shared<Motion>(motion);
    const double end = start + motion.Duration();
    Add({start, shared, nullptr});
    if (then)
        Add({end, shared, std::move(then)});
    ExtendTo(end);
}

void Timeline::Add(double start, std::function<void()> call)
{
    Add({start, nullptr, std::move(call)});
    ExtendTo(start);
}

void Timeline::Add(double start, const Timeline& part)
{
    for (const Step& step : part._steps)
        Add({start + step.time, step.motion, step.call});
    ExtendTo(start + part._duration);
}

void Timeline::Add(Step step)
{
    _steps.insert(std::ranges::upper_bound(_steps, step.time, {}, &Step::time), std::move(step));
}

void Timeline::Play()
{
    _isPlaying = true;
    _isNew = true;
    MoveTo(_time);
    TweenList::Current().Add(shared_from_this());
}

void Timeline::Stop()
{
    ++_run;
    _isPlaying = false;
    _time = 0;
    for (const Step& step : _steps)
        if (step.IsStart())
            step.motion->Yield();
}

void Timeline::MoveTo(double time)
{
    ++_run;
    _time = std::clamp(time, 0.0, _duration);
    const bool isOver = _time > 0 && _time >= _duration;

    for (const Step& step : std::views::reverse(_steps))
    {
        if (!step.IsStart())
            continue;
        if (isOver || step.time < _time)
            step.motion->Yield();
        else
            step.motion->WriteFirst();
    }
    for (_next = 0; _next < _steps.size() && (isOver || _steps[_next].time < _time); ++_next)
        if (_steps[_next].IsStart())
            Start(_steps[_next]);
    Write(_time);
}

void Timeline::Advance(double seconds)
{
    if (!_owner)
        Stop();
    if (!_isPlaying)
        return;
    // As with tweens, the first update only starts the clock.
    const double time = _time + (std::exchange(_isNew, false) ? 0 : seconds);
    if (!RunTo(std::min(time, _duration)) || time + k_timeTolerance < _duration)
        return;
    if (!repeats || _duration <= 0)
    {
        _isPlaying = false;
        return;
    }
    MoveTo(0);
    RunTo(std::fmod(std::max(time - _duration, 0.0), _duration));
}

// False if a callback has played, stopped or moved the timeline meanwhile.
bool Timeline::RunTo(double time)
{
    const int run = _run;
    while (_next < _steps.size() && _steps[_next].time <= time + k_timeTolerance)
    {
        const Step step = _steps[_next++]; // copied, because a callback may add steps
        if (step.IsStart())
        {
            Start(step);
            continue;
        }
        Write(step.time);
        if (step.motion && !step.motion->IsValid())
            continue; // another tween took over before the motion's end
        CallAndLogFailure("A call of a sequence failed", step.call);
        if (_run != run)
            return false;
    }
    _time = time;
    Write(time);
    return true;
}

void Timeline::Start(const Step& step)
{
    Write(step.time); // the new motion may start from these values
    step.motion->Begin();
    GiveWayTo(*step.motion);
    TweenList::Current().GiveWayTo(*step.motion);
}

void Timeline::Write(double time)
{
    for (const Step& step : _steps)
        if (step.IsStart())
            step.motion->Write(time - step.time);
}

void Timeline::GiveWayTo(const Motion& motion)
{
    for (const Step& step : _steps)
        if (step.IsStart())
            step.motion->YieldTo(motion);
}

void Timeline::Stop(const void* target)
{
    for (const Step& step : _steps)
        if (step.IsStart() && step.motion->IsOf(target))
            step.motion->Yield();
}

bool Timeline::IsMoving(const void* target) const
{
    return std::ranges::any_of(_steps, [target](const Step& step) {
        return step.IsStart() && step.motion->IsOf(target) && step.motion->IsMoving();
    });
}

} // namespace Platform::Detail
