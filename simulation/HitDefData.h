#pragma once

#include "simulation/Float2.h"

namespace ZUB
{

// A hitbox: the part of a ring around its centre that lies within a cone in the attacker's direction. The constructor
// computes the cone's cosine, so make a new box instead of changing the angle.
struct HitBox
{
    HitBox() = default;
    HitBox(Float2 offset, float angle, float minDistance, float maxDistance);

    Float2 offset;   // the centre, in the attacker's local frame
    float angle = 0; // half the cone's angle, in degrees; 0 and 180 both mean a full circle
    float minDistance = 0;
    float maxDistance = 0;
    float angleCosine = 1;
};

struct KnockbackData
{
    // Only read for the hits of a super's cinematic.
    enum class Type
    {
        None = 0,
        Parallel = 1,
        TargetNextInSequence = 2, // moves the target to the distance that the super's next card requires
    };

    Type type = Type::None;
    Float2 offset; // in the attacker's local frame
};

struct HitBoxEffect
{
    struct Data
    {
        bool isCinematicSequenceStarter = false;
        bool isKillingDamage = false;
        int priority = 0;
        int damage = 0; // at level 0
        int hitPause = 0;
        int hitStun = 0;
        KnockbackData knockback;
        int hitId = -1;
        int hitReactionSetId = -1; // -1: the target keeps its state
    };

    // Replaces the hit's knockback and reaction if the hit kills.
    struct KOData
    {
        KnockbackData knockback;
        int hitReactionSetId = -1;
    };

    Data effectOnHit;
    Data effectOnJuggle;
    Data effectOnBlock;
    KOData overrideOnKo;
};

struct HitDefData
{
    ZUB::HitBox hitBox;
    ZUB::HitBoxEffect hitBoxEffect;
    bool isSecondaryHit = false; // not counted in the statistics
};

} // namespace ZUB
