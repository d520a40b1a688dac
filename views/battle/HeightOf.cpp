#include "views/battle/HeightOf.h"

#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"

#include <algorithm>
#include <utility>

namespace ZUB
{
namespace
{

constexpr std::pair<std::string_view, float> k_places[] = {{"Leg", 0.4F},   {"Hocks", 0.4F}, {"Belly", 1.1F},
                                                           {"Spine", 1.1F}, {"Chin", 1.5F},  {"Left", 1.5F},
                                                           {"Right", 1.5F}, {"Nape", 1.5F},  {"Down", 1.2F}};

// This attack always comes out of the floor, whatever the name of the victim's state says. If it is blocked, it is
// shown at the shield.
constexpr std::pair<std::string_view, float> k_quake{"GroundPound", 0.3F};

// The attack of the owner's current state; null if the hit comes from an earlier state, as arrows do.
const HitBoxEffect* BlowOf(const Hit& hit, const BattlerCoreState& owner, const BattleSimulationDatabases& databases)
{
    const HitBoxEffect* blow = nullptr;
    for (const StateKeyframe& keyframe : databases.stateDatabase.Item(owner.state.stateId).keyframes)
        if (keyframe.hitDef && keyframe.tick <= owner.state.currentTick)
            blow = &keyframe.hitDef->hitBoxEffect;
    const bool isOwn = blow && (blow->effectOnHit.hitId == hit.hitId || blow->effectOnBlock.hitId == hit.hitId);
    return isOwn ? blow : nullptr;
}

// The state in which the victim would block this blow, or -1 if it can't be blocked. Unlike the name of a fall, the
// name of this state says where the body is struck.
int GuardAgainst(const HitBoxEffect* blow, const BattleSimulationDatabases& databases)
{
    const int reactions = blow ? blow->effectOnBlock.hitReactionSetId : -1;
    if (reactions < 0)
        return -1;
    return databases.hitReactionSetDatabase.Item(reactions).GetHitReaction({0, 1}).hitReactionStateId;
}

} // namespace

float HeightOf(
    const Hit& hit, const CoreState& state, const BattleSimulationDatabases& databases,
    const std::vector<std::string>& stateIds)
{
    constexpr float k_chest = 1.3F;
    const auto battler = [&](int id) -> const BattlerCoreState& {
        return state.battlers.at(static_cast<std::size_t>(id));
    };
    const auto owner = static_cast<std::size_t>(battler(hit.ownerId).state.stateId);
    const HitBoxEffect* blow = BlowOf(hit, battler(hit.ownerId), databases);
    const bool isBlocked = blow && blow->effectOnBlock.hitId == hit.hitId;
    if (!isBlocked && owner < stateIds.size() && stateIds[owner].starts_with(k_quake.first))
        return k_quake.second;
    const int guard = GuardAgainst(blow, databases);
    const auto reaction = static_cast<std::size_t>(guard < 0 ? battler(hit.targetId).state.stateId : guard);
    if (reaction >= stateIds.size())
        return k_chest;
    const auto* place =
        std::ranges::find_if(k_places, [&](const auto& known) { return stateIds[reaction].ends_with(known.first); });
    return place == std::end(k_places) ? k_chest : place->second;
}

} // namespace ZUB
