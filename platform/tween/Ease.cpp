#include "platform/tween/Ease.h"

#include <cmath>

namespace Platform
{
namespace
{

float EasedIn(Ease ease, float time, float overshoot)
{
    switch (ease)
    {
    case Ease::InQuad:
        return time * time;
    case Ease::InCubic:
        return time * time * time;
    case Ease::InExpo:
        return (std::exp2(10 * time) - 1) / 1023;
    case Ease::InBack:
        return time * time * ((overshoot + 1) * time - overshoot);
    default:
        return time;
    }
}

} // namespace

float Eased(Ease ease, float time, float overshoot)
{
    if (ease == Ease::Linear || time <= 0 || time >= 1)
        return time <= 0 ? 0 : time >= 1 ? 1 : time;

    // In the enum, Linear is followed by three values for each curve: in, out and in-out.
    const int place = static_cast<int>(ease) - 1;
    const auto in = static_cast<Ease>(place / 3 * 3 + 1);
    switch (place % 3)
    {
    case 0:
        return EasedIn(in, time, overshoot);
    case 1:
        return 1 - EasedIn(in, 1 - time, overshoot);
    default:
        return time < 0.5F ? EasedIn(in, 2 * time, overshoot) / 2 : 1 - EasedIn(in, 2 - 2 * time, overshoot) / 2;
    }
}

} // namespace Platform
