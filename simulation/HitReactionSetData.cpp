#include "simulation/HitReactionSetData.h"

#include <limits>

namespace ZUB
{

HitReactionSetData::HitReactionResult HitReactionSetData::GetHitReaction(Float2 incomingHitDirection) const
{
    HitReactionResult result;
    result.AlignWithHitDirection = AlignWithHitDirection;
    float best = std::numeric_limits<float>::lowest();
    for (const StateDirectionPair& pair : States)
    {
        const float score = incomingHitDirection.x * pair.Direction.x + incomingHitDirection.y * pair.Direction.y;
        if (best < score)
        {
            best = score;
            result.HitReactionStateId = pair.StateId;
            result.HitReactionSnapDirection = pair.Direction;
        }
    }
    return result;
}

} // namespace ZUB
