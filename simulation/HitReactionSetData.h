#pragma once

#include "simulation/Float2.h"

#include <vector>

namespace ZUB
{

// The states that a hit can put its target into; the direction that the hit came from chooses.
struct HitReactionSetData
{
    struct StateDirectionPair
    {
        int StateId = -1;
        Float2 Direction; // in the hit battler's local frame
    };

    struct HitReactionResult
    {
        bool AlignWithHitDirection = false;
        int HitReactionStateId = 0;
        Float2 HitReactionSnapDirection;
    };

    bool AlignWithHitDirection = false;
    std::vector<StateDirectionPair> States;

    HitReactionResult GetHitReaction(Float2 incomingHitDirection) const;
};

} // namespace ZUB
