#include "tools/battle/Outcome.h"

#include "battle/content/BattleDefinition.h"
#include "platform/base/Text.h"
#include "simulation/BattleState.h"
#include "simulation/StateHash.h"

#include <algorithm>
#include <cinttypes>
#include <cstdio>
#include <ostream>

using namespace ZUB;
using Platform::Format;

void Introduce(const BattleDefinition& definition, const std::array<std::string, 2>& names, std::ostream& out)
{
    for (std::size_t i = 0; i < 2; i++)
    {
        const BattlerDefinition& battler = definition.battlers[i];
        std::string deck;
        for (const BattlerCard& card : battler.deck)
            deck += (deck.empty() ? "" : ", ") + card.cardId;
        out << Format(
            "{0} (player {1}), level {2}, fights with the {3} and {4}.\n", names[i], i, battler.level,
            battler.basicStateSet, deck);
    }
    out << '\n' << std::flush;
}

std::string Outcome(const BattleState& state)
{
    const GameResult& result = state.coreState.gameResult;
    const auto& [battler0, battler1] = state.coreState.battlers;
    const auto health = [](const auto& battler) { return std::max(battler.health.value, 0); };
    const auto lost = [](const auto& battler) { return battler.health.maxValue - battler.health.value; };
    std::array<char, 17> hash{};
    std::snprintf(hash.data(), hash.size(), "%016" PRIx64, StateHash(state));
    return Format(
        R"({{"ticks": {0}, "endReason": "{1}", "winner": {2}, "health": [{3}, {4}], "damage": [{5}, {6}], )"
        R"("overkill": [{7}, {8}], "hash": "{9}"}})",
        state.coreState.globalBattleState.globalTick, result.gameEndReason == GameEndReason::KO ? "KO" : "TimeOut",
        result.winnerId, health(battler0), health(battler1), lost(battler1), lost(battler0), result.scoreData0.overkill,
        result.scoreData1.overkill, hash.data());
}
