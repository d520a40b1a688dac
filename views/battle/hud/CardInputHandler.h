#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "platform/audio/AudioSource.h"
#include "platform/scene/Canvas.h"
#include "platform/tween/Sequence.h"
#include "platform/ui/PointerEvent.h"

#include <memory>

namespace ZUB
{

// The touch input of a card in the hand. A tap plays the card. Dropping it on another card begins a super with both.
class CardInputHandler : public Platform::Component,
                         public Platform::IPointerDownHandler,
                         public Platform::IPointerUpHandler,
                         public Platform::IPointerClickHandler,
                         public Platform::IDragHandler,
                         public Platform::IDropHandler
{
public:
    Platform::Ref<Platform::Canvas> draggableCanvas; // draws the card above the rest while it is dragged
    Platform::Ref<Platform::CanvasGroup> draggableCanvasGroup;
    Platform::Ref<Platform::SceneObject> draggable; // follows the finger
    float offset = 240;                             // how far the dragged card is above the finger, in canvas units

    Platform::Ref<Platform::AudioSource> refusal; // the sound of a card that can't be played; may be null

    int handIndex = 0;
    bool isFitting = true; // the card can be played, or form a super with the dragged card
    std::shared_ptr<IMessageBusPublisher> messageBusPublisher; // may be null

    // Also moves the card back into its slot, because it may have left the hand while it was being dragged.
    void Initialize(int index, std::shared_ptr<IMessageBusPublisher> publisher);

    // Wait and Refuse do nothing while the card is being dragged.
    void Wait();   // raises the card while its input is buffered
    void Refuse(); // shows that the card's buffered input has timed out

    void OnPointerDown(const Platform::PointerEvent& event) override;
    void OnPointerUp(const Platform::PointerEvent& event) override;
    void OnPointerClick(const Platform::PointerEvent& event) override;
    void OnBeginDrag(const Platform::PointerEvent& event) override;
    void OnDrag(const Platform::PointerEvent& event) override;
    void OnEndDrag(const Platform::PointerEvent& event) override;
    void OnDrop(const Platform::PointerEvent& event) override;

private:
    bool IsDragged() const { return draggableCanvas->OverridesSorting(); }
    void PutBack();
    void LetGo();
    void StopMoving();
    void Lift();
    void Lower();
    CardInputHandler* FindPartner(Platform::Vector2 finger) const;
    void SetPartner(CardInputHandler* partner);
    template <typename T>
    void Publish(T message) const
    {
        if (const auto publisher = messageBusPublisher)
            publisher->Publish(message);
    }

    Platform::Sequence _shake;
    Platform::Ref<CardInputHandler> _partner; // the card below this one during a drag, if both can form a super
};

} // namespace ZUB
