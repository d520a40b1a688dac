#pragma once

#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleInitialSettings.h"

#include <string>

namespace ZUB
{

// Everything that is decided about a battle before it begins.
struct BattleSettings
{
    ZUB::BattleDefinition battleDefinition;
    ZUB::BattleViewDefinition battleViewDefinition;
    ZUB::BattleInitialSettings battleInitialSettings = ZUB::BattleInitialSettings::Default;
};

std::string ToText(const BattleSettings& settings);

struct BattleLocalSettings
{
    int localPlayerIndex = 0; // the battler that this player controls
};

// How a battle ended for the local player.
struct BattleResult
{
    enum class ResultTypes
    {
        Victory = 0,
        Defeat = 1,
        Draw = 2,
    };

    ResultTypes resultType = ResultTypes::Victory;
    int health = 0;
    int damage = 0;
    int overkill = 0;
    int dailyTrainingProgress = 0;
};

} // namespace ZUB
