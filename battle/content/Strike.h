#pragma once

#include "battle/content/AuthoredHits.h"
#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"

namespace ZUB
{

// The part of a move that strikes: a main hit, and smaller ones before it. The hits of a super's cinematic have no
// reach, since they always land.
template <typename MainHit, typename SecondaryHit = NormalHitDefData>
struct Strike
{
    static constexpr bool k_isCinematic = std::same_as<SecondaryHit, CinematicHitDefData>;

    struct Secondary
    {
        int hitTick = 0;
        AuthoringHitBox hitBox;
        SecondaryHit hitDef;

        void Read(Platform::JsonReader& json, const ContentLinks& content)
        {
            json.Required("hitTick", hitTick, k_ticks);
            if constexpr (!k_isCinematic)
                json.Required("hitBox", hitBox);
            json.Required("hitDef", hitDef, content);
        }
    };

    int mainHitTick = 20;
    std::vector<Secondary> secondaryHits; // in ascending order of ticks
    AuthoringHitBox mainHitBox;
    MainHit mainHitDef;

    void ReadFields(Platform::JsonReader& json, const ContentLinks& content)
    {
        json.Field("mainHitTick", mainHitTick, k_ticks);
        json.Field("secondaryHits", secondaryHits, content);
        if constexpr (!k_isCinematic)
            json.Required("mainHitBox", mainHitBox);
        json.Required("mainHitDef", mainHitDef, content);

        if (!IsInOrder(secondaryHits, &Secondary::hitTick) ||
            (!secondaryHits.empty() && secondaryHits.back().hitTick >= mainHitTick))
            json.Fail(Platform::Format("expected secondaryHits in order, before mainHitTick ({0})", mainHitTick));
    }

    void AddTracks(StateTracks& tracks, const IAssetIdToSimulationIdMapper& ids) const
    {
        tracks.hitDef = {{0, {}}};
        const auto add = [&](int tick, const AuthoringHitBox& box, const auto& hit, bool isSecondary) {
            const auto hitBox = k_isCinematic ? HitBox() : box.ToHitBox();
            AddForOneTick<std::optional<HitDefData>>(
                tracks.hitDef, tick, HitDefData{hitBox, ComposeHit(hit, ids), isSecondary});
        };
        for (const auto& hit : secondaryHits)
            add(hit.hitTick, hit.hitBox, hit.hitDef, true);
        add(mainHitTick, mainHitBox, mainHitDef, false);
    }

    void ProcessReferences(IContentReferenceProcessor& processor) const
    {
        mainHitDef.ProcessContentReferences(processor);
        for (const auto& hit : secondaryHits)
            hit.hitDef.ProcessContentReferences(processor);
    }
};

} // namespace ZUB
