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

// Who shows which part of the flow.
ViewSettings GameViews();

// What the player sees of the flow, and what the quality settings steer. Needs an interface and a sound mixer.
void RegisterGameViews(Platform::ScopeBuilder& builder);

} // namespace ZUB
