#pragma once

#include "platform/scene/Scenes.h"
#include "views/framework/AppView.h"

#include <span>

namespace Platform
{
class ScopeBuilder;
}

namespace ZUB
{

// All scenes, by their names.
std::span<const Platform::SceneTemplate> GameScenes();

// The scenes, shared services and preloaded content of the game's views.
ViewSettings GameViews();

// Registers the views, and the graphics device for the quality settings. Needs a Platform::Interface and an AudioMixer.
void RegisterGameViews(Platform::ScopeBuilder& builder);

} // namespace ZUB
