#pragma once

#include "battle/content/ContentGraph.h"

namespace Platform
{
class Assets;
}

namespace ZUB
{

// Every class that a record of content/battle can be.
std::span<const ContentClass> BattleContentClasses();

// Makes cards, move sets, tutorials and scripted battles loadable by their content id.
void RegisterBattleContent(Platform::Assets& assets, const std::shared_ptr<const Platform::AssetFolder>& folder);

} // namespace ZUB
