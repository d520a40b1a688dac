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

// Which views show which part of the flow.
ViewSettings GameViews();

// Registers the views, and the graphics device for the quality settings. Needs an interface and a sound mixer.
void RegisterGameViews(Platform::ScopeBuilder& builder);

} // namespace ZUB
