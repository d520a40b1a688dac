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

// Every class that a record of content/entities can be.
std::span<const ContentClass> EntityContentClasses();

std::shared_ptr<const Platform::AssetFolder> OpenEntityContent(const std::string& path = "content/entities");

// Makes loadable: recipes, as EntityView::IPoseBuilderData, by the ids of what they show, and the game's own fighters,
// as IBattlerViewData, by their models' names.
void RegisterEntityContent(Platform::Assets& assets, const std::shared_ptr<const Platform::AssetFolder>& folder);

// Where views ask for both: an IAssetLoaderDatabase for each, which finds fighters also by the addresses of their
// models. For the scope of all views.
void RegisterEntityLoaders(Platform::ScopeBuilder& builder);

} // namespace ZUB
