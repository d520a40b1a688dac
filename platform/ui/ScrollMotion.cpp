#include "platform/ui/ScrollMotion.h"

#include <algorithm>
#include <cmath>

namespace Platform
{
namespace
{

constexpr float k_friction = 2;    // per second; a released list glides on by velocity / k_friction
constexpr float k_springRate = 12; // per second: an overscrolled list is back at its end after some 0.4 s
constexpr float k_slowest = 10;    // units per second; a slower list stops
constexpr float k_closest = 0.5F;  // units; a list that is closer to an end snaps to it
// The fraction of the finger's movement that a list follows just beyond an end. Farther out, it follows less.
constexpr float k_overscroll = 0.55F;

float Clamped(float position, float end) { return std::clamp(position, 0.0F, end); }

} // namespace

void ScrollMotion::Advance(float seconds, float end)
{
    // The motion is computed in parts, because its formula changes whenever the list crosses an end.
    for (int part = 0; part < 4 && seconds > 0; ++part)
    {
        const float edge = velocity > 0 ? end : 0;
        const bool isOutside = position < 0 || position > end || (position == edge && velocity != 0);
        if (!isOutside)
        {
            if (std::abs(velocity) < k_slowest)
            {
                velocity = 0;
                return;
            }
            const float reach = 1 - (edge - position) * k_friction / velocity;
            const float untilEdge = reach > 0 ? -std::log(reach) / k_friction : INFINITY;
            const float time = std::min(seconds, untilEdge);
            const float slowing = std::exp(-k_friction * time);
            position = untilEdge <= seconds ? edge : position + velocity / k_friction * (1 - slowing);
            velocity *= slowing;
            seconds -= time;
            continue;
        }

        // A critically damped spring.
        const float nearest = position == edge ? edge : Clamped(position, end);
        const float distance = position - nearest;
        if (std::abs(distance) < k_closest && std::abs(velocity) < k_slowest)
        {
            position = nearest;
            velocity = 0;
            return;
        }
        const float drive = velocity + k_springRate * distance;
        const float untilInside = distance * drive < 0 ? -distance / drive : INFINITY;
        const float time = std::min(seconds, untilInside);
        const float damping = std::exp(-k_springRate * time);
        position = untilInside <= seconds ? nearest : nearest + (distance + drive * time) * damping;
        velocity = (velocity - k_springRate * drive * time) * damping;
        seconds -= time;
    }
}

float WithResistance(float position, float end, float size)
{
    const float inside = Clamped(position, end);
    const float beyond = std::abs(position - inside);
    const float stretched = size > 0 ? (1 - 1 / (beyond * k_overscroll / size + 1)) * size : 0;
    return inside + std::copysign(stretched, position - inside);
}

float WithoutResistance(float position, float end, float size)
{
    const float inside = Clamped(position, end);
    const float stretched = std::min(std::abs(position - inside), size * 0.99F);
    const float beyond = size > 0 ? (1 / (1 - stretched / size) - 1) * size / k_overscroll : 0;
    return inside + std::copysign(beyond, position - inside);
}

} // namespace Platform
