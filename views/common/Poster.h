// The game's key art, as on its cover.
#pragma once

#include "platform/scene/SceneObject.h"

namespace ZUB
{

// Fills the parent with slowly turning rays, the game's name, and two fighters.
void AddPoster(Platform::SceneObject& parent);

} // namespace ZUB
