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
    Publish(GameInputActions::Guard);
    _pressTimes[event.pointer] = Frames().RealTime();
}

void ActionWheelControl::OnPointerUp(const PointerEvent& event)
{
    const auto press = _pressTimes.find(event.pointer);
    if (press == _pressTimes.end())
        return;
    const auto heldMS = std::lround((Frames().RealTime() - press->second) * 1000);
    const bool isTap = heldMS <= holdTimeThresholdMS && !event.isCancelled;
    const auto input = isTap ? GameInputActions::Normal : GameInputActions::Idle;
    EndPress(event, IsSwipe(event) && !event.isCancelled ? ChooseOption(event, input) : input);
}

void ActionWheelControl::OnDrag(const PointerEvent& event)
{
    if (_pressTimes.contains(event.pointer) && IsSwipe(event))
        EndPress(event, ChooseOption(event, GameInputActions::Invalid));
}

void ActionWheelControl::EndPress(const PointerEvent& event, GameInputActions input)
{
    Publish(input);
    _pressTimes.erase(event.pointer);
    if (!_pressTimes.empty())
        Publish(GameInputActions::Guard);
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
