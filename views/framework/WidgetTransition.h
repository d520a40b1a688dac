// Moves shared widgets to their slots on screens.
#pragma once

#include "platform/scene/Canvas.h"
#include "platform/scene/Component.h"
#include "propagator/NodeGroupComposer.h"

#include <memory>

namespace ZUB
{

using Slot = Platform::Ref<Platform::SceneObject>;

// The sorting order of a widget that has its own canvas: above everything while it flies to another slot, otherwise
// above its siblings while it is raised.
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

// Keeps a widget in a slot, which it fills. When the slot changes, the widget moves to the new slot. If it has its own
// canvas, it is drawn above everything while it moves, except between slots of the same list. Without a slot, it stays
// where it is on the screen.
void PresentTransition(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::SceneObject>& widget,
    const Platform::Ref<Platform::CanvasGroup>& group, const std::shared_ptr<Propagator::IValue<bool>>& shouldFadeOut,
    const std::shared_ptr<Propagator::IValue<Slot>>& slot, float fadeSeconds);

// Like PresentTransition, but without animation.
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
