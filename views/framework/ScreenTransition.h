#pragma once

#include "platform/scene/Canvas.h"
#include "propagator/NodeGroupComposer.h"
#include "views/framework/ViewTransition.h"

#include <memory>

namespace ZUB
{

// The animated parts of a screen.
struct ScreenParts
{
    Platform::Ref<Platform::SceneObject> screen;  // moved while the screen slides
    Platform::Ref<Platform::SceneObject> content; // scaled when the screen pops up; may be null
    Platform::Ref<Platform::CanvasGroup> group;   // faded when the screen pops up; may be null
};

struct ScreenExit
{
    std::shared_ptr<Propagator::IValue<bool>> readyToDispose; // true once the exit has ended
    std::shared_ptr<Propagator::IValue<bool>> shouldFadeOut;  // for widgets and list items on the screen
};

// Brings a screen in, and out again once shouldDispose turns true. If it turns false again meanwhile, the screen
// returns from where it is.
ScreenExit PresentTransition(
    Propagator::NodeGroupComposer& composer, const ScreenParts& parts,
    const std::shared_ptr<Propagator::IValue<bool>>& shouldDispose,
    const std::shared_ptr<Propagator::IValue<ViewTransition>>& transition);

} // namespace ZUB
