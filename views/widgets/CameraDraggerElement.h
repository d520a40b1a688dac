#pragma once

#include "platform/scene/Event.h"
#include "platform/ui/PointerEvent.h"

namespace ZUB
{

// A surface that reports drags and clicks, for example to turn the fighter behind it.
class CameraDraggerElement : public Platform::Component,
                             public Platform::IPointerDownHandler,
                             public Platform::IPointerUpHandler,
                             public Platform::IDragHandler
{
public:
    Platform::Event<> onClick;
    // The distance in units independent of the resolution: 432 is the screen's width. Upwards is negative.
    Platform::Event<Platform::Vector2> onDrag;

    void OnPointerDown(const Platform::PointerEvent& /*event*/) override {} // required to receive OnPointerUp
    void OnPointerUp(const Platform::PointerEvent& event) override;
    void OnDrag(const Platform::PointerEvent& event) override;
};

} // namespace ZUB
