#pragma once

#include "platform/scene/SceneObject.h"
#include "platform/window/InputEvent.h"

namespace Platform
{

// What a finger or the mouse does. Positions are pixels of the screen, y upwards.
struct PointerEvent
{
    int pointer = 0;
    PointerButton button = PointerButton::Primary;
    Vector2 position;
    Vector2 pressPosition;
    Vector2 movement; // since the pointer's last event
    bool isDragging = false;
    bool isTakenAway = false; // the system has ended the touch, not the player
    Ref<SceneObject> touched; // the object under the pointer as it was pressed, and as it is let go
    Ref<SceneObject> dragged; // the one that hears the drag
};

// A component hears what it implements. An event goes to the nearest object, from the touched one upwards, that has an
// active component for it; all of them on that object hear it. So a list scrolls under its buttons.
//
// Down, up, click; or down, begin drag, drag …, up, drop, end drag. A drag begins after a millimetre or two and
// suppresses the click. If another object takes the drag than heard the press, as a list does with its buttons, that
// one hears the up when the drag begins. A click needs both ends on the same object.
//
// What is hidden loses the touch: it hears no drag, drop or click any more, also if it comes back. The end of what it
// has heard begin, up or end drag, it hears all the same.

class IPointerDownHandler
{
public:
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};

// For the object that heard the press, wherever the pointer is now. Comes also when the system takes the touch away.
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

// For the nearest object above the press, wherever the pointer is now.
class IDragHandler
{
public:
    virtual ~IDragHandler() = default;

    // Asked at the press, before anybody hears of it. True begins the drag at once, and it is nothing else: so a finger
    // stops a moving list without pressing what lies on it.
    virtual bool CatchPress(const PointerEvent& /*event*/) { return false; }

    virtual void OnBeginDrag(const PointerEvent& /*event*/) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent& /*event*/) {}
};

// For the object under the pointer when something is let go of over it. Comes before the end of the drag.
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

// For the object that has the keyboard (Pointers::GiveKeyboard).
class IKeyHandler
{
public:
    virtual ~IKeyHandler() = default;
    virtual void OnKey(const InputEvent& event) = 0;
    virtual void OnKeyboardLost() = 0;
};

} // namespace Platform
