// How widgets get to their places on screens.
#pragma once

#include "platform/scene/Canvas.h"
#include "platform/scene/Component.h"
#include "propagator/NodeGroupComposer.h"

#include <memory>

namespace ZUB
{

using Slot = Platform::Ref<Platform::SceneObject>;

// The sorting order of a widget that has its own canvas: above everything while it flies to another slot, otherwise
// above its neighbours while it is raised.
class WidgetLayer : public Platform::Component
{
public:
    void SetFlying(bool isFlying);
    void SetRaised(bool isRaised);

private:
    void Refresh();

    bool _isFlying = false;
    bool _isRaised = false;
};

// Keeps a widget in a slot that it fills. It starts there; when the slot changes, it moves from where it is to the new
// one, above everything else if it has a canvas of its own, unless both lie in the same list. Without a slot it stays
// where it is on the screen.
void PresentTransition(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::SceneObject>& widget,
    const Platform::Ref<Platform::CanvasGroup>& group, const std::shared_ptr<Propagator::IValue<bool>>& shouldFadeOut,
    const std::shared_ptr<Propagator::IValue<Slot>>& slot, float fadeSeconds);

// The same without animation.
void PresentWithoutTransition(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::SceneObject>& widget,
    const std::shared_ptr<Propagator::IValue<Slot>>& slot);

// Pops up a menu at a screen position in pixels, moved as needed to stay inside its parent.
void PresentScaleTransitionConstrained(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::SceneObject>& menu,
    const Platform::Ref<Platform::SceneObject>& parent, const Platform::Ref<Platform::CanvasGroup>& group,
    const std::shared_ptr<Propagator::IValue<bool>>& shouldFadeOut,
    const std::shared_ptr<Propagator::IValue<Platform::Vector2>>& position);

} // namespace ZUB
