#include "battle/content/HitDefParts.h"

#include "battle/content/AuthoredHits.h"
#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"

namespace ZUB
{

static void Read(Platform::JsonReader& json, HitDefLevel::Data& data)
{
    json.Field("priority", data.priority, Platform::Between{0, k_triggerOnHitPriority - 1});
    json.Field("damage", data.damage, Platform::Between{0, 3000});
    json.Field("stun", data.stun, k_ticks);
    json.Field("pause", data.pause, k_ticks);
}

template <typename ReactionSet>
void HitDefReaction<ReactionSet>::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("pushback", pushback, k_distance);
    json.Field("hitReactionSet", hitReactionSet, content);
}

void NormalHitDefType::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Required("onHit", onHit, content);
    json.Required("onBlock", onBlock, content);
    json.Required("onKnockDown", onKnockDown, content);
}

void NormalHitDefType::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(onHit.hitReactionSet);
    processor.Process(onBlock.hitReactionSet);
    processor.Process(onKnockDown.hitReactionSet);
}

void CinematicHitDefType::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Required("onHit", onHit, content);
}

void CinematicHitDefType::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(onHit.hitReactionSet);
}

void HitDefLevel::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Required("onHit", onHit);
    json.Required("onBlock", onBlock);
    json.Field("pushbackFactor", pushbackFactor, Platform::Between{0.0F, 10.0F});
}

void HitDefImpact::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("onHit", onHit, content);
    json.Field("onBlock", onBlock, content);
}

void HitDefImpact::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    processor.Process(onHit);
    processor.Process(onBlock);
}

} // namespace ZUB
