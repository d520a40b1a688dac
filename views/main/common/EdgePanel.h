#pragma once

#include "platform/scene/SceneObject.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

// Lets a bar slide over its edge of the screen and back. At first it is simply there, or not.
void PresentEdgePanel(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::SceneObject>& panel,
    const SharedValue<bool>& shouldHide, float hiddenY);

} // namespace ZUB
