#pragma once

#include "platform/scene/Place.h"

#include <string>

namespace Gallery
{

// Adds a card of the game, by its id.
Platform::SceneObject&
AddCard(Platform::SceneObject& parent, const Platform::Place& place, std::string cardId, bool isDisabled = false);

} // namespace Gallery
