#pragma once

#include "battle/content/State.h"

#include <optional>
#include <vector>

namespace ZUB
{

struct CinematicHitDefType;
struct HitDefImpact;
struct HitDefLevel;
struct NormalHitDefType;

// A hitbox: the part of a disc that lies within a cone in the attacker's direction.
struct AuthoringHitBox
{
    Float2 offset; // the centre: sideways, forward
    float angle = 180;
    float size = 1;

    HitBox ToHitBox() const { return {offset, angle, 0, size}; }
};
void Read(Platform::JsonReader& json, AuthoringHitBox& hitBox);

// The three records that define a hit: its type, its level and its impact.
template <typename Type>
struct BaseHitDefData
{
    const Type* hitEffectType = nullptr;
    const HitDefLevel* hitEffectLevel = nullptr;
    const HitDefImpact* hitEffectImpact = nullptr;

    void Read(Platform::JsonReader& json, const ContentLinks& content);
    // Visits the references of the type, then those of the impact.
    void ProcessContentReferences(IContentReferenceProcessor& processor) const;
};

struct NormalHitDefData : BaseHitDefData<NormalHitDefType>
{
    bool isUnblockable = false;
    bool forceKD = false;               // knocks down even a standing target
    bool isMoveHit = false;             // the hit of a dash, which deals half the damage
    std::optional<int> hitStunOverride; // ticks; despite its name, replaces the hit pause of the hit's level

    void Read(Platform::JsonReader& json, const ContentLinks& content);
};

// The hit that opens a super's cinematic.
struct TriggerHitDefData : BaseHitDefData<NormalHitDefType>
{
    bool isUnblockable = false;

    void Read(Platform::JsonReader& json, const ContentLinks& content);
};

// A hit within a super's cinematic. Such a hit always lands.
struct CinematicHitDefData : BaseHitDefData<CinematicHitDefType>
{
    std::optional<int> hitStunOverride;     // ticks; despite its name, replaces the hit pause of the hit's level
    std::optional<float> knockbackOverride; // replaces the pushback of the hit's type

    void Read(Platform::JsonReader& json, const ContentLinks& content);
};

constexpr int k_triggerOnHitPriority = 100; // higher than that of any other hit

HitBoxEffect ComposeHit(const NormalHitDefData& hit, const IAssetIdToSimulationIdMapper& ids);
HitBoxEffect ComposeHit(const TriggerHitDefData& hit, const IAssetIdToSimulationIdMapper& ids);
HitBoxEffect ComposeHit(const CinematicHitDefData& hit, const IAssetIdToSimulationIdMapper& ids);

} // namespace ZUB
