#pragma once

#include "battle/content/ChaseStates.h"
#include "battle/content/OffsetKeyframes.h"
#include "battle/content/Spawner.h"
#include "battle/content/Strike.h"

namespace ZUB
{

// How a super begins: the first card's activation. Its opponent is frozen for superTimeDuration; only what hits after
// that can open the cinematic. Hits and projectiles before superTimeDuration + 2 are lost.
struct BaseActivationState : State
{
    int duration = 90;
    int superTimeDuration = 60;
    std::vector<OffsetKeyframe> offsetKeyframes;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct SuperStrikeState : StateWith<BaseActivationState, Strike<TriggerHitDefData>>
{
    int superArmorUntilTick = 0; // 0: none

    SuperStrikeState() { mainHitTick = 70; }

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct SuperSpawnerState : StateWith<BaseActivationState, FanSpawner<TriggerProjectileState>>
{
    SuperSpawnerState() { mainProjectileTick = 70; }
};

// An activation in three steps: the pose, the run at the opponent, and the trigger that opens the cinematic.
struct SuperStartupState : State
{
    int duration = 60;
    std::vector<OffsetKeyframe> offsetKeyframes;
    const SuperChaseState* nextState = nullptr;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
    void ProcessContentReferences(IContentReferenceProcessor& processor) const override;
};

struct BaseTriggerState : State
{
    int duration = 60;
    std::vector<OffsetKeyframe> offsetKeyframes;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct SuperTriggerState : StateWith<BaseTriggerState, Strike<TriggerHitDefData>>
{};

} // namespace ZUB
