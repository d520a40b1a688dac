#pragma once

#include "battle/content/BattleSettings.h"
#include "simulation/GameResult.h"

namespace ZUB
{

// What a battle adds to the daily training: the health that was kept, the damage that was done and the overkill, each
// in percent of the battler's full health, rounded up, and 200 at most.
int CountBattleTokens(const BattleSettings& settings, const ScoreData& score, int localPlayerIndex);

} // namespace ZUB
