#include "views/battle/WeightOf.h"

#include "simulation/BattleModel.h"
#include "simulation/Float2Extensions.h"

namespace ZUB
{

BlowWeight WeightOf(const Hit& hit, const CoreState& state)
{
    constexpr int k_solid = 6; // a solid blow's minimum hit pause, in ticks
    constexpr int k_heavy = 9;
    if (hit.hitPause >= k_heavy || state.battlers.at(static_cast<std::size_t>(hit.targetId)).health.isDead)
        return BlowWeight::Heavy;
    // The blow that opens a super is solid, although it has no hit pause of its own.
    return hit.hitPause >= k_solid || hit.hitPause == 0 ? BlowWeight::Solid : BlowWeight::Light;
}

bool IsFromAfar(const Hit& hit, const CoreState& state)
{
    constexpr float k_meleeReach = 2.4F;
    const auto place = [&](int id) { return state.battlers.at(static_cast<std::size_t>(id)).position.value; };
    return Length(place(hit.ownerId) - place(hit.targetId)) > k_meleeReach;
}

} // namespace ZUB
