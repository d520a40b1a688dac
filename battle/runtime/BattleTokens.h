#pragma once

#include "battle/content/BattleSettings.h"
#include "simulation/GameResult.h"

namespace ZUB
{

// The tokens that a battle adds to the daily training: the sum of remaining health, damage dealt and overkill. Each is
// in percent of the affected battler's full health, rounded up, and 200 at most.
int CountBattleTokens(const BattleSettings& settings, const ScoreData& score, int localPlayerIndex);

} // namespace ZUB
