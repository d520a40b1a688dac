#pragma once

#include "battle/content/HitDefParts.h"
#include "battle/content/SimulationIds.h"

#include <map>

namespace ZUB
{

// Assigns a new simulation id to each content id when it is first asked for, whatever the type.
class TestIds final : public IAssetIdToSimulationIdMapper
{
private:
    int IndexOf(Platform::TypeId /*type*/, std::string_view assetId) const override
    {
        if (assetId.empty())
            return -1;
        return _indexes.emplace(assetId, static_cast<int>(_indexes.size())).first->second;
    }

    mutable std::map<std::string, int, std::less<>> _indexes;
};

// The parts of a hit. Its pushback is 1 on hit, 2 on block and 3 on knock-down, and the hit's level doubles it.
struct TestHitParts
{
    TestHitParts()
    {
        hit.SetId("hit");
        blocked.SetId("blocked");
        stagger.SetId("stagger");
        block.SetId("block");
        fall.SetId("fall");
        cinematic.SetId("cinematic");
        type.onHit = {1, &stagger};
        type.onBlock = {2, &block};
        type.onKnockDown = {3, &fall};
        cinematicType.onHit = {1, &cinematic};
        level.onHit = {.priority = 5, .damage = 75, .stun = 30, .pause = 8};
        level.onBlock = {.priority = 2, .damage = 11, .stun = 20, .pause = 4};
        level.pushbackFactor = 2;
        impact.onHit = &hit;
        impact.onBlock = &blocked;
    }

    HitSimulationData hit;
    HitSimulationData blocked;
    NormalHitReactionSet stagger;
    NormalHitReactionSet block;
    NormalHitReactionSet fall;
    CinematicHitReactionSet cinematic;
    NormalHitDefType type;
    CinematicHitDefType cinematicType;
    HitDefLevel level;
    HitDefImpact impact;
};

} // namespace ZUB
