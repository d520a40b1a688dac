#pragma once

#include "platform/scene/Event.h"
#include "platform/ui/PointerEvent.h"

namespace ZUB
{

// A surface that tells of drags and clicks, such as one behind which a fighter turns.
class CameraDraggerElement : public Platform::Component,
                             public Platform::IPointerDownHandler,
                             public Platform::IPointerUpHandler,
                             public Platform::IDragHandler
{
public:
    Platform::Event<> onClick;
    // However large the screen is, a drag across all of it comes to 432 to the right, and upwards is negative.
    Platform::Event<Platform::Vector2> onDrag;

    void OnPointerDown(const Platform::PointerEvent& /*event*/) override {} // so that it hears the up
    void OnPointerUp(const Platform::PointerEvent& event) override;
    void OnDrag(const Platform::PointerEvent& event) override;
};

} // namespace ZUB
