#pragma once

#include "simulation/Float2.h"

#include <vector>

namespace ZUB
{

// The states that a hit can put its target into. The direction that the hit came from decides which one.
struct HitReactionSetData
{
    struct StateDirectionPair
    {
        int stateId = -1;
        Float2 direction; // where the hit came from, in the target's local frame
    };

    struct HitReactionResult
    {
        bool alignWithHitDirection = false;
        int hitReactionStateId = 0;
        Float2 hitReactionSnapDirection;
    };

    bool alignWithHitDirection = false;
    std::vector<StateDirectionPair> states;

    HitReactionResult GetHitReaction(Float2 incomingHitDirection) const;
};

} // namespace ZUB
