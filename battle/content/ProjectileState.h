#pragma once

#include "battle/content/AuthoredHits.h"

namespace ZUB
{

// A projectile's flight, straight ahead.
class ProjectileState : public ContentData
{
public:
    int duration = 300;
    int mainHitTick = 0; // it can hit from here on
    float movementPerTick = 0;
    AuthoringHitBox mainHitBox;

    virtual HitBoxEffect Effect(const IAssetIdToSimulationIdMapper& ids) const = 0;

    Track<Float2> PositionTrack() const { return {{0, {0, movementPerTick}}}; }
    Track<std::optional<HitDefData>> HitTrack(const IAssetIdToSimulationIdMapper& ids) const;

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// A projectile with one of the two kinds of hit that can fly.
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

// Opens a super's cinematic where it hits.
struct TriggerProjectileState : ProjectileStateWith<TriggerHitDefData>
{};

} // namespace ZUB
