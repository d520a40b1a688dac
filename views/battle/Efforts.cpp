#include "views/battle/Efforts.h"

#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "views/battle/WeightOf.h"

#include <algorithm>

namespace ZUB
{
namespace
{

// Breath comes before the blow.
bool IsAboutToStrikeHard(const BattlerCoreState& battler, const BattleModel& model)
{
    constexpr int k_before = 4; // ticks
    const auto& keyframes = model.Databases().stateDatabase.Item(battler.state.stateId).keyframes;
    return battler.state.partialTick == 0 && std::ranges::any_of(keyframes, [&](const StateKeyframe& key) {
               return key.hitDef && std::max(key.tick - k_before, 1) == battler.state.currentTick &&
                      IsHeavy(key.hitDef->hitBoxEffect.effectOnHit);
           });
}

} // namespace

void Efforts::Advance(const BattleModel& model)
{
    const CoreState& state = model.BattleState().coreState;
    const int tick = state.globalBattleState.globalTick;
    for (std::size_t i = 0; i < fighters.size(); ++i)
        if (IsAboutToStrikeHard(state.battlers[i], model))
            fighters[i].strikes = tick;
    for (const Hit& hit : model.TempState().hits)
        if (hit.damage > 0 && WeightOf(hit, state) == BlowWeight::Heavy)
            fighters.at(static_cast<std::size_t>(hit.targetId)).hurts = tick;
}

} // namespace ZUB
