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
    _pointers.push_back(event.pointer);
    RefreshState();
}

void Selectable::OnPointerUp(const PointerEvent& event)
{
    std::erase(_pointers, event.pointer);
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
    _pointers.clear();
}

void Selectable::OnLateUpdate()
{
    // A CanvasGroup raises no event when it is disabled, so the state is checked whenever the scene has changed.
    if (_revision == SceneObject::Revision())
        return;
    _revision = SceneObject::Revision();
    RefreshState();
}

void Selectable::RefreshState()
{
    const ControlState state = !IsInteractive()    ? ControlState::Disabled
                               : _pointers.empty() ? ControlState::Normal
                                                   : ControlState::Pressed;
    if (state == _state)
        return;
    _state = state;
    if (_isShown)
        onStateChanged.Raise(state, true);
}

} // namespace Platform
