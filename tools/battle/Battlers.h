#pragma once

#include "battle/content/BattleDefinition.h"

namespace Platform
{
class AssetFolder;
class Random;
}
struct Arguments;

// Who fights. What the arguments leave open comes by chance, and always from the same draws: so two battles of one seed
// differ in nothing but what was asked for. Throws UsageError for content that doesn't exist.
ZUB::BattleDefinition
ChooseBattlers(const Arguments& arguments, const Platform::AssetFolder& content, Platform::Random& random);
