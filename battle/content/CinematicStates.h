#pragma once

#include "battle/content/OffsetKeyframes.h"
#include "battle/content/Strike.h"

namespace ZUB
{

// The moves of a super's cinematic. A card starts the cinematic, links to the next card, or finishes the cinematic.
class BaseCinematicState : public State
{
public:
    int duration = 90;
    std::vector<OffsetKeyframe> offsetKeyframes;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// A card's starter, or the optional state before its linker or finisher.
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
