#include "tools/hands/SystemEvents.h"

#include <SDL2/SDL.h>

using Platform::Vector2;

namespace
{

// Finds the game's window by its title, because SDL also has a hidden window without one.
SDL_Window* GameWindow()
{
    constexpr Uint32 k_lastId = 20;
    for (Uint32 id = 1; id <= k_lastId; ++id)
        if (SDL_Window* const window = SDL_GetWindowFromID(id); window && *SDL_GetWindowTitle(window) != '\0')
            return window;
    return nullptr;
}

SDL_Point PointAt(Vector2 place)
{
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(GameWindow(), &width, &height);
    return {
        static_cast<int>(place.x * static_cast<float>(width)), static_cast<int>(place.y * static_cast<float>(height))};
}

void SendWindowEvent(SDL_WindowEventID kind)
{
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.windowID = SDL_GetWindowID(GameWindow());
    event.window.event = static_cast<Uint8>(kind);
    SDL_PushEvent(&event);
}

void PushKey(int key, SDL_Keymod modifiers)
{
    SDL_Event event{.type = SDL_KEYDOWN};
    event.key.keysym.sym = key;
    event.key.keysym.mod = static_cast<Uint16>(modifiers);
    SDL_PushEvent(&event);
}

} // namespace

void SendFinger(Touch touch, int finger, Vector2 place)
{
    constexpr Uint32 k_types[] = {SDL_FINGERDOWN, SDL_FINGERMOTION, SDL_FINGERUP};
    SDL_Event event{.type = k_types[static_cast<int>(touch)]};
    event.tfinger.touchId = 1;
    event.tfinger.fingerId = finger;
    event.tfinger.x = place.x;
    event.tfinger.y = place.y;
    SDL_PushEvent(&event);
}

void SendMouse(Touch touch, Vector2 place)
{
    const auto [x, y] = PointAt(place);
    SDL_Event event{.type = SDL_MOUSEMOTION};
    if (touch == Touch::Moved)
    {
        event.motion.x = x;
        event.motion.y = y;
    }
    else
    {
        event.type = touch == Touch::Down ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
    }
    SDL_PushEvent(&event);
}

void SendWheel(float notches, Vector2 place)
{
    const auto [x, y] = PointAt(place);
    SDL_Event event{.type = SDL_MOUSEWHEEL};
    event.wheel.preciseY = notches;
    event.wheel.mouseX = x;
    event.wheel.mouseY = y;
    SDL_PushEvent(&event);
}

void SendKey(int key, bool isShiftDown) { PushKey(key, isShiftDown ? KMOD_SHIFT : KMOD_NONE); }

void SendKeyWithControl(int key) { PushKey(key, KMOD_CTRL); }

void SendText(const std::string& text)
{
    SDL_Event event{.type = SDL_TEXTINPUT};
    SDL_utf8strlcpy(event.text.text, text.c_str(), sizeof event.text.text);
    SDL_PushEvent(&event);
}

void SendUnfinishedText(const std::string& text)
{
    SDL_Event event{.type = SDL_TEXTEDITING};
    SDL_utf8strlcpy(event.edit.text, text.c_str(), sizeof event.edit.text);
    SDL_PushEvent(&event);
}

void SendSize(int width, int height)
{
    SDL_SetWindowSize(GameWindow(), width, height);
    SendWindowEvent(SDL_WINDOWEVENT_SIZE_CHANGED);
}

void SendPause(bool isPaused) { SendWindowEvent(isPaused ? SDL_WINDOWEVENT_MINIMIZED : SDL_WINDOWEVENT_RESTORED); }

void SendFocus(bool isFocused)
{
    SendWindowEvent(isFocused ? SDL_WINDOWEVENT_FOCUS_GAINED : SDL_WINDOWEVENT_FOCUS_LOST);
}
