#include "platform/ui/Selectable.h"

#include "platform/scene/Canvas.h"

namespace Platform
{

bool Selectable::IsInteractive() const { return _isInteractive && GroupStateOf(Object()).isInteractive; }

void Selectable::SetInteractive(bool isInteractive)
{
    if (_isInteractive == isInteractive)
        return;
    _isInteractive = isInteractive;
    RefreshState();
}

void Selectable::OnPointerDown(const PointerEvent& event)
{
    if (event.button == PointerButton::Primary)
        SetPressed(true);
}

void Selectable::OnPointerUp(const PointerEvent& event)
{
    if (event.button == PointerButton::Primary)
        SetPressed(false);
}

void Selectable::SetPressed(bool isPressed)
{
    _isPressed = isPressed;
    RefreshState();
}

void Selectable::OnEnable()
{
    RefreshState();
    _isShown = true;
    onStateChanged.Raise(_state, false);
}

void Selectable::OnDisable()
{
    _isShown = false;
    _isPressed = false;
}

void Selectable::OnLateUpdate()
{
    // Groups say nothing of their changes.
    if (_revision == SceneObject::Revision())
        return;
    _revision = SceneObject::Revision();
    RefreshState();
}

void Selectable::RefreshState()
{
    const ControlState state = !IsInteractive() ? ControlState::Disabled
                               : _isPressed     ? ControlState::Pressed
                                                : ControlState::Normal;
    if (state == _state)
        return;
    _state = state;
    if (_isShown)
        onStateChanged.Raise(state, true);
}

} // namespace Platform
