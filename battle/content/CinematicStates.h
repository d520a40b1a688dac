#pragma once

#include "battle/content/OffsetKeyframes.h"
#include "battle/content/Strike.h"

namespace ZUB
{

// Base of the attacker's states in a super's cinematic. The first card plays its starter state, the last card its
// finisher, and each card between them its linker.
class BaseCinematicState : public State
{
public:
    int duration = 90;
    std::vector<OffsetKeyframe> offsetKeyframes;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// The state with which a card starts the cinematic, or an optional state before the card's linker or finisher.
struct CinematicPreState : BaseCinematicState
{};

struct CinematicLinkerState : StateWith<BaseCinematicState, Strike<CinematicHitDefData, CinematicHitDefData>>
{
    float forcedDistance = 0; // if above 0, the state first puts the target this far in front of the attacker

    CinematicLinkerState() { mainHitTick = 70; }

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// The last card's strike, which can knock the opponent out. The super's phase ends after superTimeDuration, while this
// state is still playing.
struct CinematicFinisherState : StateWith<BaseCinematicState, Strike<NormalHitDefData, CinematicHitDefData>>
{
    int superTimeDuration = 60;

    CinematicFinisherState() { mainHitTick = 50; }

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
