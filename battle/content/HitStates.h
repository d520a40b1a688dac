#pragma once

#include "battle/content/State.h"

namespace ZUB
{

// Hit reactions: the states that a hit puts its target into.
struct BaseHitState : State
{};

// Outside of a super's cinematic.
struct NormalHitState : BaseHitState
{};

struct HitState : NormalHitState
{
    int duration = 60;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct GetUpState : HitState
{
    int immunityDuration = 30; // invulnerable ticks; after them it can act

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct KnockdownState : HitState
{
    const GetUpState* getUpState = nullptr;
    int juggleDuration = 40; // ticks in which it can be hit in the air

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

// As long as the hit's stun.
struct VariableStunHitState : NormalHitState
{
    bool isBlock = false;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// Helpless until the super's next hit, or its end.
struct CinematicStunState : State
{};

struct CinematicHitState : BaseHitState
{
    int duration = 60;
    const CinematicStunState* cinematicStunState = nullptr;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

} // namespace ZUB
