#include "battle/content/ProjectileState.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"

namespace ZUB
{

Track<std::optional<HitDefData>> ProjectileState::HitTrack(const IAssetIdToSimulationIdMapper& ids) const
{
    const HitDefData hit{mainHitBox.ToHitBox(), Effect(ids), false};
    if (mainHitTick == 0)
        return {{0, hit}};
    return {{0, {}}, {mainHitTick, hit}};
}

void ProjectileState::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Field("duration", duration, k_ticks);
    json.Field("mainHitTick", mainHitTick, k_ticks);
    json.Field("movementPerTick", movementPerTick, k_speed);
    json.Required("mainHitBox", mainHitBox);
}

template <typename Hit>
void ProjectileStateWith<Hit>::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    ProjectileState::Read(json, content);
    json.Required("mainHitDef", mainHitDef, content);
}

template <typename Hit>
void ProjectileStateWith<Hit>::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    mainHitDef.ProcessContentReferences(processor);
}

template struct ProjectileStateWith<NormalHitDefData>;
template struct ProjectileStateWith<TriggerHitDefData>;

} // namespace ZUB
