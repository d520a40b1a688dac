#pragma once

#include <memory>
#include <string>

namespace Platform
{
class AssetFolder;
class Assets;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

// Registers loaders for the view data of cards and other items, by id, and for sounds, by file name. The pictures and
// battle cards that view data refers to must be registered separately.
void RegisterViewContent(Platform::Assets& assets, const std::string& path = "content/views");

// Registers an IAssetLoaderCreator for each type, for views to use. Call it for the scope of all views, whose parents
// must provide Assets and AssetLoaderPriorityIntervals.
void RegisterAssetLoaders(Platform::ScopeBuilder& builder);

} // namespace ZUB
