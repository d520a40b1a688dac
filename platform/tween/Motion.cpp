#include "platform/tween/Motion.h"

#include "platform/async/Failure.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Platform::Detail
{

double Motion::Duration() const
{
    if (_seconds <= 0)
        return 0;
    return times == k_forever ? std::numeric_limits<double>::infinity() : double{_seconds} * times;
}

void Motion::Begin()
{
    if (!IsTargetAlive())
        return;
    if (!std::exchange(_hasFirst, true))
        _from = _target.access.get(_target.access.property, _target.address);
    _parts = (1U << _target.access.count) - 1;
    _isAtEnd = false;
}

void Motion::YieldTo(const Motion& other)
{
    if (&other == this || !other.IsOf(_target.identity))
        return;
    const TweenAccess& mine = _target.access;
    const TweenAccess& others = other._target.access;
    for (int i = 0; i < mine.count; ++i)
        for (int k = 0; k < others.count; ++k)
            if (mine.numbers[i] == others.numbers[k] && mine.numbers[i] != k_ownNumber)
                _parts &= ~(1U << i);
}

float Motion::Progress(double time) const
{
    const bool returns = loop == Loop::PingPong;
    if (_isAtEnd)
        return returns && times % 2 == 0 ? 0 : 1;
    const double rounds = std::max(time, 0.0) / _seconds;
    const double round = std::floor(rounds);
    const auto share = static_cast<float>(rounds - round);
    const bool isReturning = returns && std::fmod(round, 2) == 1;
    return Eased(ease, isReturning ? 1 - share : share, overshoot);
}

void Motion::Write(double time)
{
    if (!IsMoving())
        return;
    _isAtEnd = time + k_timeTolerance >= Duration();
    const float progress = Progress(time);
    TweenNumbers value;
    for (std::size_t i = 0; i < value.size(); ++i)
        value[i] = _from[i] * (1 - progress) + _to[i] * progress; // exact at both ends
    Write(value);
}

void Motion::WriteFirst()
{
    if (!_hasFirst || !IsTargetAlive())
        return;
    _parts = (1U << _target.access.count) - 1;
    Write(_from);
    _parts = 0;
}

void Motion::Write(TweenNumbers value)
{
    CallAndLogFailure("A tween failed", [&] {
        const TweenAccess& access = _target.access;
        if (_parts != (1U << access.count) - 1)
        {
            const TweenNumbers others = access.get(access.property, _target.address);
            for (int i = 0; i < access.count; ++i)
                if (!(_parts & (1U << i)))
                    value[i] = others[i];
        }
        access.set(access.property, _target.address, value);
    });
}

} // namespace Platform::Detail
