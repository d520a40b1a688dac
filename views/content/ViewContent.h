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

// Lets all view data of cards and other items be loaded by their ids, and sounds by their files' names. The pictures
// and the cards of battles that view data name must be registered, too.
void RegisterViewContent(Platform::Assets& assets, const std::string& path = "content/views");

// Where views ask for it: an IAssetLoaderCreator for each kind. For the scope of all views, which finds Assets and the
// AssetLoaderPriorityIntervals above it.
void RegisterAssetLoaders(Platform::ScopeBuilder& builder);

} // namespace ZUB
