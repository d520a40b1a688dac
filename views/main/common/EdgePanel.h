#pragma once

#include "platform/scene/SceneObject.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

// Slides a bar off the screen and back. Its initial state isn't animated.
void PresentEdgePanel(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::SceneObject>& panel,
    const SharedValue<bool>& shouldHide, float hiddenY);

} // namespace ZUB
