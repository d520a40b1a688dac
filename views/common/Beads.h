#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Place.h"

namespace ZUB
{

// Three beads that hop one after the other: the game is at work.
class Beads : public Platform::Component
{
protected:
    void OnUpdate() override;
};

Beads& AddBeads(Platform::SceneObject& parent, const Platform::Place& place);

} // namespace ZUB
