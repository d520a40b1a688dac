#pragma once

#include "battle/content/HitReactionSet.h"

namespace ZUB
{

// A hit definition is put together from three parts, so that many moves share few numbers: the type (how the target
// reacts), the level (how strong the hit is) and the impact (what the hit looks like).

// Identifies a hit's visual effects and sounds, which the views look up by this record's id.
struct HitSimulationData : ContentData
{};

// A reaction, and how far it pushes the target.
template <typename ReactionSet>
struct HitDefReaction
{
    float pushback = 0;
    const ReactionSet* hitReactionSet = nullptr; // null if the target keeps its state

    void Read(Platform::JsonReader& json, const ContentLinks& content);
};

struct NormalHitDefType : ContentData
{
    HitDefReaction<NormalHitReactionSet> onHit;
    HitDefReaction<NormalHitReactionSet> onBlock;
    HitDefReaction<NormalHitReactionSet> onKnockDown; // also for juggled targets and for the knock-out

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

struct CinematicHitDefType : ContentData
{
    HitDefReaction<CinematicHitReactionSet> onHit;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

struct HitDefLevel : ContentData
{
    struct Data
    {
        int priority = 0; // if two battlers hit each other, only the hit with the higher priority counts
        int damage = 0;   // at level 0
        int stun = 0;     // hitstun, in ticks
        int pause = 0;    // hit pause, in ticks
    };

    Data onHit;
    Data onBlock;
    float pushbackFactor = 1;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct HitDefImpact : ContentData
{
    const HitSimulationData* onHit = nullptr;
    const HitSimulationData* onBlock = nullptr;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

} // namespace ZUB
