#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "platform/drawing/Graphic.h"
#include "platform/ui/PointerEvent.h"

#include <memory>
#include <vector>

namespace ZUB
{

// The button that makes the player's fighter guard while it is held.
class GuardButtonControl : public Platform::Component,
                           public Platform::IPointerDownHandler,
                           public Platform::IPointerUpHandler
{
public:
    float animationDuration = 0.1F; // seconds that the released button takes to come up
    Platform::Ref<Platform::SceneObject> root;
    Platform::Vector2 pressedOffset;
    std::vector<Platform::Ref<Platform::Graphic>> images;
    Platform::Color pressedColor{1, 1, 1, 1};                  // multiplied by the images' own colours
    std::shared_ptr<IMessageBusPublisher> messageBusPublisher; // may be null

    void SetPressed(bool pressed);

    void OnPointerDown(const Platform::PointerEvent& event) override;
    void OnPointerUp(const Platform::PointerEvent& event) override;

protected:
    void OnCreate() override;

private:
    void Publish(int input) const;

    std::vector<Platform::Color> _colors; // the images' own colours
    bool _pressed = false;
    int _pointer = 0; // the finger that holds the button; other fingers are ignored
};

} // namespace ZUB
