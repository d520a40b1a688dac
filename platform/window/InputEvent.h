#pragma once

#include "platform/base/Vector2.h"

#include <cstdint>
#include <string>

namespace Platform
{

enum class Key : std::uint8_t
{
    None,
    Enter,
    Escape, // also the phone's back button
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Tab,
    SelectAll,
    Copy,
    Cut,
    Paste
};

// What the player does, as the window reports it. Tests and recorded touches make the same events.
struct InputEvent
{
    enum class Kind : std::uint8_t
    {
        PointerDown,
        PointerMoved,
        PointerUp,
        PointerLost, // the system took the touch away: it ends without a click
        Scrolled,
        KeyDown,
        TextEntered,
        TextComposing // unfinished text of an input method (IME); replaces the previous one
    };

    Kind kind = Kind::PointerMoved;
    int pointer = 0;  // 0 is the mouse's left button, or the first finger
    Vector2 position; // in pixels of the screen, y upwards
    Vector2 scroll;   // in notches, positive up and right
    Key key = Key::None;
    bool isShiftDown = false;
    std::string text; // UTF-8
};

} // namespace Platform
