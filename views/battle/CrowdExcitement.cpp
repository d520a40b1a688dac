#include "views/battle/CrowdExcitement.h"

#include "simulation/BattleModel.h"
#include "views/battle/WeightOf.h"

#include <algorithm>
#include <array>

namespace ZUB
{
namespace
{

constexpr float k_cooling = 150;   // ticks in which the heat falls to a third
constexpr int k_cryInterval = 150; // minimum ticks until an equal or weaker cry
constexpr float k_danger = 0.22F;  // share of the maximum health at which the crowd gasps
constexpr int k_comboStep = 5;     // hits of a combo between two cries

CrowdExcitement::Cry CryAt(const Hit& hit, const CoreState& state)
{
    const BattlerCoreState& target = state.battlers.at(static_cast<std::size_t>(hit.targetId));
    const auto danger = static_cast<int>(k_danger * static_cast<float>(target.health.maxValue));
    if (target.health.value <= danger && target.health.value + hit.damage > danger)
        return CrowdExcitement::Cry::Gasp;
    const bool isRow = target.hitCounter.value > 0 && target.hitCounter.value % k_comboStep == 0;
    return hit.damage > 0 && (isRow || WeightOf(hit, state) == BlowWeight::Heavy) ? CrowdExcitement::Cry::Ooh
                                                                                  : CrowdExcitement::Cry::None;
}

float HeatOf(const Hit& hit, const CoreState& state)
{
    if (hit.damage <= 0)
        return 0.02F; // a blocked blow
    const int row = std::min(state.battlers.at(static_cast<std::size_t>(hit.targetId)).hitCounter.value, 10);
    constexpr std::array k_heat{0.03F, 0.12F, 0.4F}; // by the blow's weight
    return k_heat.at(static_cast<std::size_t>(WeightOf(hit, state))) + 0.012F * static_cast<float>(row);
}

} // namespace

void CrowdExcitement::Advance(const BattleModel& model)
{
    const CoreState& state = model.BattleState().coreState;
    const GlobalBattleState& phase = state.globalBattleState;
    heat -= heat / k_cooling;
    if (phase.tickType >= TickType::KOPause)
    {
        if (cry != Cry::Roar)
            cryTick = phase.globalStateStartTick;
        cry = Cry::Roar;
        if (phase.tickType == TickType::KOPause)
            heat = 1;
        return;
    }
    for (const Hit& hit : model.TempState().hits)
    {
        heat = std::min(heat + HeatOf(hit, state), 1.0F);
        const Cry next = CryAt(hit, state);
        if (next > cry || (next != Cry::None && phase.globalTick - cryTick > k_cryInterval))
        {
            cry = next;
            cryTick = phase.globalTick;
        }
    }
}

} // namespace ZUB
