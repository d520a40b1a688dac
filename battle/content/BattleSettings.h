#pragma once

#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleInitialSettings.h"

#include <string>

namespace ZUB
{

// A whole battle, as it is set up before it begins.
struct BattleSettings
{
    ZUB::BattleDefinition BattleDefinition;
    ZUB::BattleViewDefinition BattleViewDefinition;
    ZUB::BattleInitialSettings BattleInitialSettings = ZUB::BattleInitialSettings::Default;
};

std::string ToText(const BattleSettings& settings);

struct BattleLocalSettings
{
    int LocalPlayerIndex = 0; // the battler that this player controls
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

    ResultTypes ResultType = ResultTypes::Victory;
    int Health = 0;
    int Damage = 0;
    int Overkill = 0;
    int DailyTrainingProgress = 0;
};

} // namespace ZUB
