#include "views/battle/hud/CardInputHandler.h"

#include "battle/runtime/BattleInputMessages.h"
#include "platform/tween/Tween.h"
#include "views/battle/hud/Hand.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr Vector3 k_lifted{0, 36, 0}; // so that the card is visible above the thumb
constexpr Vector3 k_liftedScale{1.05F, 1.05F, 1};
constexpr float k_fall = 0.15F;         // seconds that a raised card takes to go down
constexpr float k_inputLatency = 0.07F; // seconds until the battle has registered a press
constexpr float k_rise = 0.05F;
constexpr float k_shake = 0.24F;
constexpr int k_aboveAll = 10;
constexpr int k_nothingDragged = -1;

} // namespace

void CardInputHandler::Initialize(int index, std::shared_ptr<IMessageBusPublisher> publisher)
{
    handIndex = index;
    messageBusPublisher = std::move(publisher);
    PutBack();
}

void CardInputHandler::PutBack()
{
    StopMoving();
    LetGo();
    draggable->SetLocalPosition({});
    draggable->SetLocalScale(1);
}

void CardInputHandler::LetGo()
{
    SetPartner(nullptr);
    draggableCanvas->SetOverridesSorting(false);
    draggableCanvasGroup->SetAlpha(1);
    draggable->SetLocalRotation({});
}

void CardInputHandler::StopMoving()
{
    _shake.Stop();
    StopTweens(draggable);
}

void CardInputHandler::Lift()
{
    StopMoving();
    draggable->SetLocalPosition(k_lifted);
    draggable->SetLocalScale(k_liftedScale);
}

void CardInputHandler::Lower()
{
    Tween(draggable, k_localPosition, {}, k_fall).After(k_inputLatency);
    Tween(draggable, k_scale, {1, 1, 1}, k_fall).After(k_inputLatency);
}

CardInputHandler* CardInputHandler::FindPartner(Vector2 finger) const
{
    const auto* hand = Object().FindAbove<HandPresenter>();
    if (!hand)
        return nullptr;
    for (const auto& slot : hand->handCards)
        if (slot->LocalRect().Contains(slot->ToLocal({finger.x, finger.y, 0}).XY()))
            if (auto* card = slot->FindBelow<CardInputHandler>(); card != this && card && card->isFitting)
                return card;
    return nullptr;
}

void CardInputHandler::SetPartner(CardInputHandler* partner)
{
    if (_partner.Get() == partner)
        return;
    if (_partner)
        _partner->Lower();
    if (partner)
        partner->Lift();
    _partner = Ref(partner);
}

void CardInputHandler::OnPointerDown(const PointerEvent& /*event*/) { Lift(); }

void CardInputHandler::OnPointerUp(const PointerEvent& event)
{
    if (!event.isDragging)
        Lower();
}

void CardInputHandler::Wait()
{
    if (IsDragged())
        return;
    StopMoving();
    Tween(draggable, k_localPosition, k_lifted, k_rise);
    Tween(draggable, k_scale, k_liftedScale, k_rise);
}

void CardInputHandler::Refuse()
{
    if (IsDragged())
        return;
    StopMoving();
    _shake = Sequence(Object());
    for (const float aside : {-18.0F, 15.0F, -10.0F, 0.0F})
        _shake.Append(Tween(draggable, k_localPosition, {aside, aside == 0 ? 0 : k_lifted.y / 2, 0}, k_shake / 4));
    _shake.Insert(0, Tween(draggable, k_scale, {1, 1, 1}, k_fall));
    _shake.Play();
    if (refusal)
        refusal->Play();
}

void CardInputHandler::OnPointerClick(const PointerEvent& /*event*/)
{
    // While a finger drags a card, a touch of another card by a second finger is an accident.
    const auto* hand = Object().FindAbove<HandPresenter>();
    if (!hand || std::ranges::none_of(hand->Object().FindAllBelow<CardInputHandler>(), &CardInputHandler::IsDragged))
        Publish(BattleCardInputMessage{handIndex});
}

void CardInputHandler::OnBeginDrag(const PointerEvent& /*event*/)
{
    Publish(BattleCardBeginDragInputMessage{handIndex});
    draggableCanvas->SetSortingOrder(k_aboveAll);
    draggableCanvas->SetOverridesSorting(true);
    draggableCanvasGroup->SetAlpha(0.5F);
    draggable->SetWorldRotation({});
}

void CardInputHandler::OnDrag(const PointerEvent& event)
{
    const float above = offset * draggableCanvas->ScaleFactor();
    draggable->SetWorldPosition({event.position.x, event.position.y + above, draggable->WorldPosition().z});
    SetPartner(FindPartner(event.position));
}

void CardInputHandler::OnEndDrag(const PointerEvent& /*event*/)
{
    Publish(BattleCardBeginDragInputMessage{k_nothingDragged});
    LetGo();
    Tween(draggable, k_localPosition, {}, k_fall);
    Tween(draggable, k_scale, {1, 1, 1}, k_fall);
}

void CardInputHandler::OnDrop(const PointerEvent& event)
{
    const auto* dragged = event.dragged ? event.dragged->Find<CardInputHandler>() : nullptr;
    if (dragged && dragged != this)
        Publish(BattleCardDragInputMessage{dragged->handIndex, handIndex});
}

} // namespace ZUB
