#include "fighters/Pose.h"

#include <utility>

namespace Art
{

Pose Mirrored(const Pose& pose)
{
    Pose result = pose;
    result.hips.x *= -1;
    for (Vector3* turn : {&result.hipsTurn, &result.chestTurn, &result.look})
        *turn = {turn->x, -turn->y, -turn->z};
    std::swap(result.hands[0], result.hands[1]);
    std::swap(result.feet[0], result.feet[1]);
    for (Pose::Hand& hand : result.hands)
    {
        hand.place.x *= -1;
        hand.point.x *= -1;
    }
    for (Pose::Foot& foot : result.feet)
        foot.place.x *= -1;
    return result;
}

bool HoldsBlade(const Pose& pose) { return pose.hands[1].point != Vector3(); }

bool IsInTheAir(const Pose& pose) { return pose.feet[0].place.y > 0.2F && pose.feet[1].place.y > 0.2F; }

} // namespace Art
