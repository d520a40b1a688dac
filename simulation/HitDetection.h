#pragma once

#include "simulation/StateUpdate.h"
#include "simulation/TempState.h"

namespace ZUB
{

struct BattlerHitDetection
{
    static void Update(
        CoreState& core, const CurrentKeyframes& keyframes, const ProjectileStateDatabase& projectileStates,
        TempState& temp);

    static bool CheckHitBoxHit(const HitBox& hitBox, Float2 currentDirection, Float2 hitBoxCenterToTarget);
};

// The hits of a super's cinematic always land: they have no hitbox, and ignore guards, armour and invulnerability.
struct BattlerCinematicHit
{
    static void Update(CoreState& core, int sourceId, const StateKeyframe& keyframe, TempState& temp);
};

} // namespace ZUB
