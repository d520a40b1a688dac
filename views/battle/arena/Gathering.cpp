#include "views/battle/arena/Gathering.h"

#include <algorithm>
#include <utility>

namespace ZUB
{

Platform::Vector3 Gathering::Follow(Platform::Vector3 fight, float tick)
{
    constexpr float k_free = 1; // metres that the fight can move before the crowd follows
    constexpr float k_max = 5;
    constexpr float k_delay = 1.5F; // seconds: the time constant with which the crowd follows
    const float last = std::exchange(_tick, tick);
    if (last < 0 || tick < last) // another battle
        return _middle = fight;
    const Platform::Vector3 way = fight - _middle;
    const float distance = Length(way);
    if (distance <= k_free)
        return _middle;
    const float walked = (distance - k_free) * std::min((tick - last) / 60 / k_delay, 1.0F);
    return _middle = _middle + way * (std::max(walked, distance - k_max) / distance);
}

} // namespace ZUB
