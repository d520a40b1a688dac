#pragma once

#include "platform/tween/Tween.h"

namespace Platform::Detail
{

// Sums of frame durations may miss a round number by their last bits.
inline constexpr double k_timeTolerance = 1e-6;

// A property on its way to a value. Has no clock: it is told how long it has been going.
class Motion
{
public:
    Motion(TweenTarget target, const TweenNumbers& to, float seconds)
        : _target(std::move(target)), _to(to), _seconds(seconds)
    {}

    Ease ease = Ease::OutQuad;
    float overshoot = k_usualOvershoot;
    int times = 1;
    Loop loop = Loop::Restart;

    double Duration() const; // infinite when it goes on forever
    bool IsOf(const void* identity) const { return _target.identity == identity; }

    // From here on it writes all its numbers. The first value is read once only, however often it begins.
    void Begin();
    // Leaves to another one the numbers that both write, or all.
    void YieldTo(const Motion& other);
    void Yield() { _parts = 0; }
    bool IsTargetAlive() const { return static_cast<bool>(_target.object); }
    // It can still write, and maybe has come to its end.
    bool IsValid() const { return _parts != 0 && IsTargetAlive(); }
    bool IsMoving() const { return IsValid() && !_isAtEnd; }

    void Write(double time);
    // To where it was before it began for the first time.
    void WriteFirst();

private:
    float Progress(double time) const;
    void Write(TweenNumbers value);

    TweenTarget _target;
    TweenNumbers _from{};
    TweenNumbers _to;
    float _seconds;
    unsigned _parts = 0; // a bit for each part of the value that it writes
    bool _hasFirst = false;
    bool _isAtEnd = false;
};

} // namespace Platform::Detail
