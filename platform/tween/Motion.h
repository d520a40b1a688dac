#pragma once

#include "platform/tween/Tween.h"

namespace Platform::Detail
{

// Allows for rounding errors in sums of frame durations.
inline constexpr double k_timeTolerance = 1e-6;

// Animates a property to a value. Has no clock: callers pass the elapsed time.
class Motion
{
public:
    Motion(TweenTarget target, const TweenNumbers& to, float seconds)
        : _target(std::move(target)), _to(to), _seconds(seconds)
    {}

    Ease ease = Ease::OutQuad;
    float overshoot = k_defaultOvershoot;
    int times = 1;
    Loop loop = Loop::Restart;

    double Duration() const; // infinite if it repeats forever
    bool IsOf(const void* identity) const { return _target.identity == identity; }

    // Starts to write all its numbers (see Property). Reads the start value only the first time.
    void Begin();
    // Stops writing the numbers that the other motion writes as well. Yield stops writing all of them.
    void YieldTo(const Motion& other);
    void Yield() { _parts = 0; }
    bool IsTargetAlive() const { return static_cast<bool>(_target.object); }
    // Whether the motion still controls any of its numbers, even after it has reached its end.
    bool IsValid() const { return _parts != 0 && IsTargetAlive(); }
    bool IsMoving() const { return IsValid() && !_isAtEnd; }

    void Write(double time);
    // Restores the value that the property had when the motion first began.
    void WriteFirst();

private:
    float Progress(double time) const;
    void Write(TweenNumbers value);

    TweenTarget _target;
    TweenNumbers _from{};
    TweenNumbers _to;
    float _seconds;
    unsigned _parts = 0; // bit mask of the value's components that this motion writes
    bool _hasFirst = false;
    bool _isAtEnd = false;
};

} // namespace Platform::Detail
