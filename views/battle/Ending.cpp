#include "views/battle/Ending.h"

#include "simulation/BattleConstants.h"
#include "simulation/BattleState.h"

namespace ZUB
{

std::optional<Ending> EndingOf(const CoreState& state, int battler)
{
    constexpr int k_breath = 32; // ticks before the pose, in which the battler gets his feet on the ground
    const GlobalBattleState& phase = state.globalBattleState;
    const int winner = state.gameResult.winnerId;
    const bool hasWon = winner == battler;
    const bool isDown = state.battlers.at(static_cast<std::size_t>(battler)).health.value <= 0;
    if (winner < 0 || phase.tickType < TickType::KOFinish || (!hasWon && isDown))
        return {};
    int tick = phase.globalTick - phase.globalStateStartTick - k_breath;
    if (phase.tickType >= TickType::Outro)
        tick += BattleConstants::KOFinishTicks;
    if (phase.tickType == TickType::OutroIdle)
        tick += BattleConstants::OutroTicks;
    return tick < 0 ? std::nullopt : std::optional(Ending{hasWon, tick});
}

} // namespace ZUB
