#pragma once

#include "battle/content/OffsetKeyframes.h"
#include "battle/content/Strike.h"

namespace ZUB
{

// The moves of a super's cinematic. A card starts it, links to the card after it, or finishes it.
class BaseCinematicState : public State
{
public:
    int duration = 90;
    std::vector<OffsetKeyframe> offsetKeyframes;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// A starter, and the run-up to a linker or a finisher.
struct CinematicPreState : BaseCinematicState
{};

struct CinematicLinkerState : StateWith<BaseCinematicState, Strike<CinematicHitDefData, CinematicHitDefData>>
{
    float forcedDistance = 0; // when above 0, the target is first put this far ahead

    CinematicLinkerState() { mainHitTick = 70; }

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

// The last card's blow, which may kill. After superTimeDuration the fight goes on while this move is still playing.
struct CinematicFinisherState : StateWith<BaseCinematicState, Strike<NormalHitDefData, CinematicHitDefData>>
{
    int superTimeDuration = 60;

    CinematicFinisherState() { mainHitTick = 50; }

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
