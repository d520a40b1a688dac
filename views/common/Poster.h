// The game's poster, as its cover shows it.
#pragma once

#include "platform/scene/SceneObject.h"

namespace ZUB
{

// Fills the parent: rays that turn slowly, the game's name, and two who fight.
void AddPoster(Platform::SceneObject& parent);

} // namespace ZUB
