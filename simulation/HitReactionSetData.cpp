#include "simulation/HitReactionSetData.h"

#include "simulation/Float2Extensions.h"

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
        const float score = Dot(incomingHitDirection, pair.Direction);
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
