#pragma once

#include "battle/content/BattleContent.h"
#include "battle/content/BattleSettings.h"

#include <array>

namespace ZUB
{

struct RelayedBattle;

// How a battle ended for one of its players.
struct BattleOutcome
{
    BattleResult::ResultTypes result = BattleResult::ResultTypes::Draw;
    int tokens = 0; // earned for the daily training
};

struct BattleVerdict
{
    int endTick = 0;
    std::array<BattleOutcome, 2> outcomes; // by the player's slot
};

// Finds a battle's true result by simulating it again from its inputs, which is deterministic. Not thread-safe.
class BattleJudge
{
public:
    // If a player's inputs end before the battle does, the player stays idle from then on.
    BattleVerdict Judge(const RelayedBattle& battle);

private:
    const std::shared_ptr<const Platform::AssetFolder> _folder = OpenBattleContent();
    ContentGraph _content{*_folder, BattleContentClasses()};
};

} // namespace ZUB
