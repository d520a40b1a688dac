#pragma once

#include "battle/content/AuthoredHits.h"

namespace ZUB
{

// A projectile's flight, straight ahead.
class ProjectileState : public ContentData
{
public:
    int duration = 300;
    int mainHitTick = 0; // the first tick in which the projectile can hit
    float movementPerTick = 0;
    AuthoringHitBox mainHitBox;

    virtual HitBoxEffect Effect(const IAssetIdToSimulationIdMapper& ids) const = 0;

    Track<Float2> PositionTrack() const { return {{0, {0, movementPerTick}}}; }
    Track<std::optional<HitDefData>> HitTrack(const IAssetIdToSimulationIdMapper& ids) const;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// A projectile with its hit, which is a normal hit or a trigger hit.
template <typename Hit>
struct ProjectileStateWith : ProjectileState
{
    Hit mainHitDef;

    HitBoxEffect Effect(const IAssetIdToSimulationIdMapper& ids) const override { return ComposeHit(mainHitDef, ids); }
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

struct NormalProjectileState : ProjectileStateWith<NormalHitDefData>
{};

// A projectile whose hit starts a super's cinematic.
struct TriggerProjectileState : ProjectileStateWith<TriggerHitDefData>
{};

} // namespace ZUB
