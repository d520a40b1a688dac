#pragma once

#include "battle/content/ContentGraph.h"

#include <memory>
#include <span>

namespace Platform
{
class AssetFolder;
class Assets;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

// The classes of all records in content/entities.
std::span<const ContentClass> EntityContentClasses();

std::shared_ptr<const Platform::AssetFolder> OpenEntityContent(const std::string& path = "content/entities");

// Registers two kinds of assets: recipes, as EntityView::IPoseBuilderData, by the ids of what they show, and the game's
// own fighters, as IBattlerViewData, by the names of their models.
void RegisterEntityContent(Platform::Assets& assets, const std::shared_ptr<const Platform::AssetFolder>& folder);

// Registers an IAssetLoaderDatabase for recipes, and one for fighters, in the scope of all views. Fighters are also
// found by the URLs of their models.
void RegisterEntityLoaders(Platform::ScopeBuilder& builder);

} // namespace ZUB
