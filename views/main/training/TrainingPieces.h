// Pieces of the trainings' pages.
#pragma once

#include "platform/scene/Place.h"
#include "platform/ui/Button.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

#include <string>

namespace Platform
{
class Image;
class Scope;
} // namespace Platform

namespace ZUB
{

// An empty id stands for nobody, who has a figure, too.
void ShowTrainer(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::Image>& figure,
    const SharedValue<std::string>& trainerId, Platform::Scope& resolver);

// Says what it costs to have the training done at once.
Platform::Button&
AddAccelerationButton(Platform::SceneObject& parent, const Platform::Place& place, Platform::Click click);

} // namespace ZUB
