#pragma once

#include "platform/scene/SceneObject.h"
#include "platform/window/InputEvent.h"

namespace Platform
{

// What a finger or the mouse does. Positions are pixels of the screen, y upwards.
struct PointerEvent
{
    int pointer = 0;
    Vector2 position;
    Vector2 pressPosition;
    Vector2 movement; // since the pointer's last event
    bool isDragging = false;
    bool isCancelled = false; // cancelled by the system, not ended by the player
    Ref<SceneObject> touched; // the object under the pointer: at the press or, once released, at the release
    Ref<SceneObject> dragged; // the object that receives the drag
};

// Components receive the events whose handlers they implement. An event bubbles from the touched object up to the
// nearest one with an active handler; if that object has several, all of them receive it. So a list can be scrolled by
// dragging one of its buttons.
//
// The order is down, up, click; or down, begin drag, drag …, up, drop, end drag. A drag begins after a millimetre or
// two and suppresses the click. If the drag goes to another object than the press, as with a list and its buttons, the
// pressed object receives its up when the drag begins. A click needs the press and the release on the same object.
//
// An object that is hidden loses the touch: it receives no more drags, drops or clicks, even if it is shown again. But
// if it has received a down or begin drag, it still receives the matching up or end drag.

class IPointerDownHandler
{
public:
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};

// For the object that received the press, wherever the pointer is now. Also called when the system cancels the touch.
class IPointerUpHandler
{
public:
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};

class IPointerClickHandler
{
public:
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};

// For the pressed object, or its nearest ancestor with this handler, wherever the pointer is now.
class IDragHandler
{
public:
    virtual ~IDragHandler() = default;

    // Called before any object receives the press. Returning true begins a drag at once, instead of a press, so that a
    // finger can stop a moving list without pressing the list's buttons.
    virtual bool CatchPress(const PointerEvent& /*event*/) { return false; }

    virtual void OnBeginDrag(const PointerEvent& /*event*/) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent& /*event*/) {}
};

// For the object under the pointer when a dragged object is dropped on it. Called before OnEndDrag.
class IDropHandler
{
public:
    virtual ~IDropHandler() = default;
    virtual void OnDrop(const PointerEvent& event) = 0;
};

class IScrollHandler
{
public:
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(const PointerEvent& event, Vector2 notches) = 0;
};

// For the object that has the keyboard focus (Pointers::SetKeyboardFocus).
class IKeyHandler
{
public:
    virtual ~IKeyHandler() = default;
    virtual void OnKey(const InputEvent& event) = 0;
    virtual void OnKeyboardLost() = 0;
};

} // namespace Platform
