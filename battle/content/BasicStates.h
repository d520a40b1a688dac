#pragma once

#include "battle/content/OffsetKeyframes.h"
#include "battle/content/State.h"

namespace ZUB
{

// The basic states: standing, the intro, guarding and dodging.

struct IdleState : State
{
    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
};

struct IntroState : State
{
    int duration = 60;
    const IdleState* idleState = nullptr;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

// Costs stamina for as long as the player guards.
struct GuardState : State
{
    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
};

// A dodge that moves. At first it escapes tracking: the opponent only turns to this battler after locking on again.
struct DodgeState : State
{
    int escapeTrackingDuration = 20;
    int duration = 60;
    std::vector<OffsetKeyframe> offsetKeyframes;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// A dodge on the spot, invulnerable from dodgeStart to dodgeEnd.
struct SpotDodgeState : State
{
    int dodgeStart = 5;
    int dodgeEnd = 10;
    int duration = 60;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
