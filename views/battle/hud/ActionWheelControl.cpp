#include "views/battle/hud/ActionWheelControl.h"

#include "battle/runtime/BattleInputMessages.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/Screen.h"
#include "views/battle/hud/CardInputHandler.h"

#include <cmath>
#include <limits>

namespace ZUB
{

using namespace Platform;

float ActionWheelControl::GetAdjustedSwipeThreshold() const
{
    const float dotsPerInch = CurrentScreen().dotsPerInch;
    return dotsPerInch == 0 ? swipeThreshold : swipeThreshold * dotsPerInch / k_referenceDPI;
}

void ActionWheelControl::OnPointerDown(const PointerEvent& event)
{
    if (_pressed)
        return;
    Publish(GameInputActions::Guard);
    _pressed = true;
    _pointer = event.pointer;
    _pressTime = Frames().RealTime();
}

void ActionWheelControl::OnPointerUp(const PointerEvent& event)
{
    if (event.pointer != _pointer || !std::exchange(_pressed, false))
        return;
    if (event.isCancelled)
        return Publish(GameInputActions::Idle);
    const auto heldMS = std::lround((Frames().RealTime() - _pressTime) * 1000);
    const auto input = heldMS <= holdTimeThresholdMS ? GameInputActions::Normal : GameInputActions::Idle;
    Publish(IsSwipe(event) ? ChooseOption(event, input) : input);
}

void ActionWheelControl::OnDrag(const PointerEvent& event)
{
    if (!_pressed || event.pointer != _pointer || !IsSwipe(event))
        return;
    _pressed = false;
    Publish(ChooseOption(event, GameInputActions::Invalid));
}

void ActionWheelControl::OnDrop(const PointerEvent& event)
{
    const auto* card = event.dragged ? event.dragged->Find<CardInputHandler>() : nullptr;
    if (const auto publisher = messageBusPublisher; publisher && card)
        publisher->Publish(BattleCardInputMessage{card->handIndex});
}

bool ActionWheelControl::IsSwipe(const PointerEvent& event) const
{
    return Length(event.position - event.pressPosition) >= GetAdjustedSwipeThreshold();
}

GameInputActions ActionWheelControl::ChooseOption(const PointerEvent& event, GameInputActions otherwise) const
{
    const Vector2 way = event.position - event.pressPosition;
    float best = std::numeric_limits<float>::lowest();
    for (const Option& option : options)
        if (const float fit = option.direction.x * way.x + option.direction.y * way.y; fit > best)
        {
            best = fit;
            otherwise = option.optionValue;
        }
    return otherwise;
}

void ActionWheelControl::Publish(GameInputActions input) const
{
    if (const auto publisher = messageBusPublisher)
        publisher->Publish(BattleSimpleInputMessage{static_cast<int>(input)});
}

} // namespace ZUB
