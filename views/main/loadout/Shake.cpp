#include "views/main/loadout/Shake.h"

#include "platform/tween/Tween.h"

#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

void Shake(const Slot& slot, bool shakes, float degrees)
{
    constexpr float k_shakes = 5; // per second
    if (!slot)
        return;
    StopTweens(slot);
    if (!shakes)
    {
        Tween(slot, k_rotation, {}, 0.3F);
        return;
    }
    TweenNumber(
        *slot, 0, 1, 1,
        [=](float time) {
            const float angle = degrees * std::sin(time * k_shakes * 2 * std::numbers::pi_v<float>);
            slot->SetLocalRotation(Quaternion::FromDegrees({0, 0, angle}));
        })
        .Easing(Ease::Linear)
        .Times(k_forever);
}

} // namespace ZUB
