#include "views/battle/hud/GuardButtonControl.h"

#include "battle/runtime/BattleInputMessages.h"
#include "platform/tween/Tween.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{

using namespace Platform;

void GuardButtonControl::OnCreate()
{
    for (const auto& image : images)
        _colors.push_back(image->GetColor());
}

void GuardButtonControl::OnPointerDown(const PointerEvent& event)
{
    if (_pressed)
        return;
    _pointer = event.pointer;
    Publish(static_cast<int>(GameInputActions::Guard));
    SetPressed(true);
}

void GuardButtonControl::OnPointerUp(const PointerEvent& event)
{
    if (!_pressed || event.pointer != _pointer)
        return;
    Publish(static_cast<int>(GameInputActions::Idle));
    SetPressed(false);
}

void GuardButtonControl::SetPressed(bool pressed)
{
    if (_pressed == pressed)
        return;
    _pressed = pressed;
    StopTweens(root);
    if (pressed)
        root->SetAnchoredPosition(pressedOffset);
    else
        Tween(root, k_anchoredPosition, {}, animationDuration).Easing(Ease::OutBack);
    for (std::size_t i = 0; i < images.size(); ++i)
    {
        const Color& own = _colors[i];
        const Color& by = pressedColor;
        StopTweens(images[i]);
        if (pressed)
            images[i]->SetColor({own.r * by.r, own.g * by.g, own.b * by.b, own.a * by.a});
        else
            Tween(images[i], k_color, own, animationDuration);
    }
}

void GuardButtonControl::Publish(int input) const
{
    if (const auto publisher = messageBusPublisher)
        publisher->Publish(BattleSimpleInputMessage{input});
}

} // namespace ZUB
