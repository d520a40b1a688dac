#include "simulation/HitReactionSetData.h"

#include "simulation/Float2Extensions.h"

#include <limits>

namespace ZUB
{

HitReactionSetData::HitReactionResult HitReactionSetData::GetHitReaction(Float2 incomingHitDirection) const
{
    HitReactionResult result;
    result.alignWithHitDirection = alignWithHitDirection;
    float best = std::numeric_limits<float>::lowest();
    for (const StateDirectionPair& pair : states)
    {
        const float score = Dot(incomingHitDirection, pair.direction);
        if (best < score)
        {
            best = score;
            result.hitReactionStateId = pair.stateId;
            result.hitReactionSnapDirection = pair.direction;
        }
    }
    return result;
}

} // namespace ZUB
