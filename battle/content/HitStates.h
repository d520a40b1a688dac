#pragma once

#include "battle/content/State.h"

namespace ZUB
{

// Hit reactions: the states that a hit puts its target into.
struct BaseHitState : State
{};

// Reactions to hits outside of a super's cinematic.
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
    int immunityDuration = 30; // ticks of invulnerability, after which the battler can act

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct KnockdownState : HitState
{
    const GetUpState* getUpState = nullptr;
    int juggleDuration = 40; // ticks in which the falling battler can still be hit

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

// Lasts as long as the hitstun of the hit.
struct VariableStunHitState : NormalHitState
{
    bool isBlock = false;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// Helpless until the super's next hit, or until the super ends.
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
