#pragma once

#include "platform/scene/Place.h"
#include "platform/scene/SceneObject.h"

namespace ZUB
{

// Three beads that hop one after the other: the game is at work.
Platform::SceneObject& AddBeads(Platform::SceneObject& parent, const Platform::Place& place);

} // namespace ZUB
