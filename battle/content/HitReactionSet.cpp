#include "battle/content/HitReactionSet.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "battle/content/HitStates.h"

namespace ZUB
{
namespace
{

template <typename StateClass>
struct Reaction
{
    Float2 direction;
    const StateClass* state = nullptr;

    void Read(Platform::JsonReader& json, const ContentLinks& content)
    {
        json.Required("direction", direction);
        json.Required("state", state, content);
    }
};

template <typename StateClass>
void ReadReactions(Platform::JsonReader& json, const ContentLinks& content, HitReactionSet& set)
{
    std::vector<Reaction<StateClass>> reactions;
    json.Field("alignWithHitDirection", set.alignWithHitDirection);
    json.Required("states", reactions, content);
    if (reactions.empty())
        json.Fail("expected at least one state");
    for (const auto& reaction : reactions)
        set.states.push_back({reaction.direction, reaction.state});
}

} // namespace

void HitReactionSet::ProcessContentReferences(IContentReferenceProcessor& processor) const
{
    for (const auto& pair : states)
        processor.Process(pair.state);
}

void NormalHitReactionSet::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    ReadReactions<NormalHitState>(json, content, *this);
}

void CinematicHitReactionSet::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    ReadReactions<CinematicHitState>(json, content, *this);
}

} // namespace ZUB
