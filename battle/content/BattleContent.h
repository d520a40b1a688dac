#pragma once

#include "battle/content/ContentGraph.h"

#include <memory>

namespace Platform
{
class Assets;
}

namespace ZUB
{

// The classes of all battle content records.
std::span<const ContentClass> BattleContentClasses();

std::shared_ptr<const Platform::AssetFolder> OpenBattleContent(const std::string& path = "content/battle");

// Makes cards, move sets, tutorials and scripted battles loadable by their content id.
void RegisterBattleContent(Platform::Assets& assets, const std::shared_ptr<const Platform::AssetFolder>& folder);

// Reads any record synchronously, with everything that it references.
template <typename T>
std::shared_ptr<const T> LoadBattleContent(const Platform::AssetFolder& folder, const std::string& id)
{
    return LoadContent<T>(folder, BattleContentClasses(), id);
}

} // namespace ZUB
