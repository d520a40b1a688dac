#include "views/entities/Correction.h"

#include "platform/scene/Turning.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace ZUB
{
namespace
{

constexpr float k_catchingUp = 6; // ticks until a replayed state has caught up
constexpr float k_visible = 0.01F;
constexpr float k_teleportDistance = 4; // metres; farther jumps are teleports in a super, and aren't smoothed

using Platform::Pose;
using Platform::Quaternion;

template <typename Place> // a Pose or a BonePose
void Subtract(const Place& from, const Place& what, Place& difference)
{
    difference.position = from.position - what.position;
    difference.rotation = from.rotation * what.rotation.Inverse();
}

template <typename Place>
void Add(Place& place, const Place& difference, float share)
{
    place.position = place.position + difference.position * share;
    place.rotation = Mix(Quaternion(), difference.rotation, share) * place.rotation;
}

// How much a body moves between two moments: the distance in metres, plus a little for each bone that turns.
float MotionBetween(const Correction::Moment& from, const Correction::Moment& to)
{
    constexpr float k_halfTurn = 0.06F; // metres that a bone's rotation by 180 degrees counts as
    const float way = Length(to.place.position - from.place.position);
    if (way > k_teleportDistance || from.posture.size() != to.posture.size())
        return 0;
    float turns = 0;
    for (std::size_t i = 0; i < from.posture.size(); ++i)
    {
        const Quaternion turn = to.posture[i].rotation * from.posture[i].rotation.Inverse();
        turns += Length(Platform::Vector3{turn.x, turn.y, turn.z}); // the sine of half the angle
    }
    return way + k_halfTurn * turns;
}

} // namespace

void Correction::Record(int tick, float share, const Moment& moment)
{
    _present = moment;
    _now = static_cast<float>(tick) - 1 + share;
    if (share < 1)
        return;
    Tick& known = At(tick);
    if (known.tick == tick && static_cast<float>(tick) <= _shownUntil && known.moment != moment)
    {
        if (!_wrongFrom)
            _wrongFrom = tick;
        if (!_lateFrom && (known.moment.recipe != moment.recipe || known.moment.frame != moment.frame))
            _lateFrom = tick;
    }
    known.tick = tick;
    known.moment = moment;
}

// Interpolates between the two recorded ticks around this time.
void Correction::Restore(float time, Moment& moment)
{
    const auto tick = static_cast<int>(std::floor(time));
    const Tick& before = At(tick);
    if (time >= _now || before.tick != tick)
    {
        moment = _present;
        return;
    }
    const Tick& after = At(tick + 1);
    const bool isLast = after.tick != tick + 1 || static_cast<float>(after.tick) > _now;
    const Moment& next = isLast ? _present : after.moment;
    const float share = (time - static_cast<float>(tick)) / (isLast ? _now - static_cast<float>(tick) : 1);
    moment = before.moment;
    if (share <= 0 || moment.posture.size() != next.posture.size())
        return;
    const bool isLeap = Length(next.place.position - moment.place.position) > k_teleportDistance;
    moment.place = isLeap ? next.place
                          : Pose{
                                Mix(moment.place.position, next.place.position, share),
                                Slerp(moment.place.rotation, next.place.rotation, share)};
    Blend(moment.posture, next.posture, share, moment.posture);
}

// The motion from the end of a recorded tick to the end of the next one, or to the present if that comes earlier.
float Correction::MotionAfter(int tick)
{
    const bool isLast = static_cast<float>(tick + 1) >= _now;
    return At(tick).tick == tick ? MotionBetween(At(tick).moment, isLast ? _present : At(tick + 1).moment) : 0;
}

float Correction::MotionSince(float time)
{
    float motion = 0;
    for (auto tick = static_cast<int>(time); static_cast<float>(tick) < _now; ++tick)
    {
        const auto start = static_cast<float>(tick);
        const float end = std::min(start + 1, _now);
        motion += MotionAfter(tick) * (end - std::max(start, time)) / (end - start);
    }
    return motion;
}

// The inverse of MotionSince: the time since which the body has moved by `motion` metres.
float Correction::TimeBefore(float motion)
{
    float end = _now;
    for (int tick = static_cast<int>(std::ceil(_now)) - 1; motion > 0 && At(tick).tick == tick; --tick)
    {
        const auto start = static_cast<float>(tick);
        const float step = MotionAfter(tick);
        if (step > motion)
            return end - (end - start) * motion / step;
        motion -= step;
        end = start;
    }
    return end;
}

// Measures the difference between what was shown and what should have been.
void Correction::Compare()
{
    const auto wrongFrom = static_cast<float>(*std::exchange(_wrongFrom, std::nullopt));
    const std::optional<int> lateFrom = std::exchange(_lateFrom, std::nullopt);
    if (wrongFrom > std::ceil(_shownAt))
    {
        // The picture hasn't reached the corrected ticks yet. But the motion that it lags behind has changed with them.
        _lag = MotionSince(_shownAt) - MotionSince(_shownUntil);
        _catchUpRate = std::max(_catchUpRate, _lag / k_catchingUp);
        return;
    }
    const float from = lateFrom ? std::min(static_cast<float>(*lateFrom) - 1, _shownAt) : _shownAt;
    Restore(from, _difference);
    // Until an opponent's backdash becomes known, he is shown dashing on. So he can be that far off without a teleport.
    const bool isTeleport =
        !lateFrom && Length(_difference.place.position - _shown.place.position) > k_teleportDistance;
    if (_difference.posture.size() != _shown.posture.size() || isTeleport)
    {
        _lag = _share = 0;
        return;
    }
    _lag = MotionSince(from) - MotionSince(_shownUntil);
    _catchUpRate = _lag / k_catchingUp;
    _share = 1;
    Subtract(_shown.place, _difference.place, _difference.place);
    for (std::size_t i = 0; i < _shown.posture.size(); ++i)
        Subtract(_shown.posture[i], _difference.posture[i], _difference.posture[i]);
}

const Correction::Moment* Correction::Show()
{
    if (_wrongFrom)
        Compare();
    const float passed = std::max(_now - _shownUntil, 0.0F);
    _shownUntil = _now;
    _lag -= _catchUpRate * passed;
    if (_lag < k_visible)
        _lag = 0;
    _shownAt = TimeBefore(_lag);
    _share *= std::pow(_kept, passed);
    if (_share < k_visible)
        _share = 0;
    if (_lag <= 0 && _share <= 0)
    {
        _shown = _present;
        return nullptr;
    }
    Restore(_shownAt, _shown);
    if (_share > 0 && _difference.posture.size() == _shown.posture.size())
    {
        Add(_shown.place, _difference.place, _share);
        for (std::size_t i = 0; i < _shown.posture.size(); ++i)
            Add(_shown.posture[i], _difference.posture[i], _share * _share); // fades faster than `place`
    }
    return &_shown;
}

} // namespace ZUB
