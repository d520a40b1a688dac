#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "platform/ui/PointerEvent.h"
#include "simulation/GameInputActions.h"

#include <map>
#include <memory>
#include <vector>

namespace ZUB
{

// The screen area for gestures: a touch guards, a tap strikes, a swipe dodges or dashes. Dropping a card on it plays
// the card.
class ActionWheelControl : public Platform::Component,
                           public Platform::IPointerDownHandler,
                           public Platform::IPointerUpHandler,
                           public Platform::IDragHandler,
                           public Platform::IDropHandler
{
public:
    static constexpr float k_referenceDPI = 200;

    struct Option
    {
        Platform::Vector2 direction;
        GameInputActions optionValue;
    };
    std::vector<Option> options;
    float swipeThreshold = 100; // in pixels, on a screen of k_referenceDPI
    int holdTimeThresholdMS = 500;
    std::shared_ptr<IMessageBusPublisher> messageBusPublisher; // may be null

    float GetAdjustedSwipeThreshold() const;

    void OnPointerDown(const Platform::PointerEvent& event) override;
    void OnPointerUp(const Platform::PointerEvent& event) override;
    void OnDrag(const Platform::PointerEvent& event) override;
    void OnDrop(const Platform::PointerEvent& event) override;

private:
    bool IsSwipe(const Platform::PointerEvent& event) const;
    // The option that is closest to the swipe's direction. If two are equally close, the first one.
    GameInputActions ChooseOption(const Platform::PointerEvent& event, GameInputActions otherwise) const;
    // If another finger is still down, it goes on guarding.
    void EndPress(const Platform::PointerEvent& event, GameInputActions input);
    void Publish(GameInputActions input) const;

    std::map<int, double> _pressTimes; // by pointer; a finger that has swiped is no longer included
};

} // namespace ZUB
