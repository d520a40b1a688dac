#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Place.h"

namespace ZUB
{

// A loading indicator: three beads that hop one after the other.
class Beads : public Platform::Component
{
protected:
    void OnUpdate() override;
};

Beads& AddBeads(Platform::SceneObject& parent, const Platform::Place& place);

} // namespace ZUB
