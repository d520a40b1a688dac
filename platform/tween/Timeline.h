#pragma once

#include "platform/tween/Motion.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace Platform::Detail
{

// The implementation of Sequence. At any time, animated values are the same as if the sequence had been played from
// its start.
class Timeline : public std::enable_shared_from_this<Timeline>
{
public:
    explicit Timeline(const Ref<SceneObject>& owner) : _owner(owner) {}

    void Add(double start, const Motion& motion, std::function<void()> then);
    void Add(double start, std::function<void()> call);
    void Add(double start, const Timeline& part);
    void ExtendTo(double time) { _duration = std::max(_duration, time); }

    void Play();
    void Stop();
    void MoveTo(double time);
    void Advance(double seconds);

    bool IsPlaying() const { return _isPlaying; }
    double Time() const { return _time; }
    double Duration() const { return _duration; }
    bool repeats = false;

    void GiveWayTo(const Motion& motion);
    void Stop(const void* target);
    bool IsMoving(const void* target) const;

private:
    // The start of a motion, a callback, or the callback at a motion's end.
    struct Step
    {
        double time;
        std::shared_ptr<Motion> motion;
        std::function<void()> call;

        bool IsStart() const { return !call; }
    };

    void Add(Step step);
    void Start(const Step& step);
    bool RunTo(double time);
    void Write(double time);

    Ref<SceneObject> _owner;
    std::vector<Step> _steps; // by time, and then in the order of adding
    std::size_t _next = 0;
    double _time = 0;
    double _duration = 0;
    int _run = 0; // changes whenever the timeline is played, stopped or moved
    bool _isPlaying = false;
    bool _isNew = false;
};

} // namespace Platform::Detail
