#pragma once

#include "battle/content/ChaseStates.h"
#include "battle/content/OffsetKeyframes.h"
#include "battle/content/Spawner.h"
#include "battle/content/Strike.h"

namespace ZUB
{

// The activation of a super by its first card. The opponent is frozen for superTimeDuration. Hits and projectiles
// before tick superTimeDuration + 2 are lost; a later hit can start the cinematic.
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
    int superArmorUntilTick = 0; // 0 for no super armour

    SuperStrikeState() { mainHitTick = 70; }

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct SuperSpawnerState : StateWith<BaseActivationState, FanSpawner<TriggerProjectileState>>
{
    SuperSpawnerState() { mainProjectileTick = 70; }
};

// An activation can also consist of three states: this pose, a SuperChaseState towards the opponent, and a
// SuperTriggerState, whose hit starts the cinematic.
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
