#pragma once

#include "battle/content/BattleDefinition.h"

namespace Platform
{
class AssetFolder;
class Random;
}
struct Arguments;

// Chooses both battlers. What the arguments leave open is random, but depends only on the seed: two battles with the
// same seed only differ in what was asked for. Throws UsageError for content that doesn't exist.
ZUB::BattleDefinition
ChooseBattlers(const Arguments& arguments, const Platform::AssetFolder& content, Platform::Random& random);
