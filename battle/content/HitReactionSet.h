#pragma once

#include "battle/content/ContentData.h"
#include "simulation/Float2.h"

#include <vector>

namespace ZUB
{

// The possible reactions to a hit. The reaction whose direction is closest to the hit's is chosen.
class HitReactionSet : public ContentData
{
public:
    struct StateDirectionPair
    {
        Float2 direction; // from the target's own view: (0, 1) is a hit from the front
        const State* state = nullptr;
    };

    bool alignWithHitDirection = false; // turns the target so that the hit comes exactly from the reaction's direction
    std::vector<StateDirectionPair> states;

    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

struct NormalHitReactionSet : HitReactionSet
{
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct CinematicHitReactionSet : HitReactionSet
{
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
