#include "platform/window/Window.h"

#include "platform/frame/FrameLoop.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Screen.h"
#include "platform/window/Display.h"

#include <SDL2/SDL.h>

#include <map>

namespace Platform
{
namespace
{

constexpr int k_mouse = 0;

constexpr std::pair<SDL_Keycode, Key> k_keys[] = {
    {SDLK_RETURN, Key::Enter},   {SDLK_KP_ENTER, Key::Enter},      {SDLK_ESCAPE, Key::Escape},
    {SDLK_AC_BACK, Key::Escape}, {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete},
    {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},         {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},      {SDLK_HOME, Key::Home},           {SDLK_END, Key::End},
    {SDLK_TAB, Key::Tab}};
constexpr std::pair<SDL_Keycode, Key> k_withControl[] = {
    {SDLK_a, Key::SelectAll}, {SDLK_c, Key::Copy}, {SDLK_x, Key::Cut}, {SDLK_v, Key::Paste}};

Key KeyOf(const SDL_Keysym& key)
{
    std::span<const std::pair<SDL_Keycode, Key>> keys = k_keys;
    if (key.mod & (KMOD_CTRL | KMOD_GUI))
        keys = k_withControl;
    for (const auto& [code, meaning] : keys)
        if (code == key.sym)
            return meaning;
    return Key::None;
}

Orientation OrientationOf(int display)
{
    switch (SDL_GetDisplayOrientation(display))
    {
    case SDL_ORIENTATION_LANDSCAPE:
        return Orientation::LandscapeLeft;
    case SDL_ORIENTATION_LANDSCAPE_FLIPPED:
        return Orientation::LandscapeRight;
    case SDL_ORIENTATION_PORTRAIT_FLIPPED:
        return Orientation::PortraitUpsideDown;
    default:
        return Orientation::Portrait;
    }
}

} // namespace

struct Window::State
{
    void TellScreen() const;
    void Add(const SDL_Event& event);
    void AddWindowEvent(const SDL_WindowEvent& event);
    void AddMouse(InputEvent::Kind kind, int x, int y);
    void AddFinger(InputEvent::Kind kind, const SDL_TouchFingerEvent& finger);
    void AddPointer(InputEvent event);
    void CancelPointers();

    FrameLoop& frames;
    SDL_Window* window;
    std::vector<InputEvent> events;
    std::map<SDL_FingerID, int> fingers; // the pointer number of each finger
    std::map<int, Vector2> pressed;      // the last position of each pressed pointer
};

Window::Window(FrameLoop& frames, const std::string& title, int width, int height)
    : _state(new State{frames, Display::OpenWindow(title, width, height)})
{
    SDL_StopTextInput(); // SDL enables it by default
    _state->TellScreen();
}

Window::~Window() { Display::CloseWindow(_state->window); }

std::vector<InputEvent> Window::TakeEvents()
{
    SDL_Event event;
    while (SDL_PollEvent(&event))
    {
        if (event.type != SDL_DROPFILE)
        {
            _state->Add(event);
            continue;
        }
        const std::unique_ptr<char, decltype(&SDL_free)> path(event.drop.file, SDL_free);
        if (path && fileDropped)
            fileDropped(path.get());
    }
    return std::exchange(_state->events, {});
}

void Window::Hide() { SDL_HideWindow(_state->window); }

void Window::StartTextInput() { SDL_StartTextInput(); }

void Window::StopTextInput() { SDL_StopTextInput(); }

std::string Window::ClipboardText()
{
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Window::SetClipboardText(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

void Window::State::TellScreen() const
{
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    const int display = SDL_GetWindowDisplayIndex(window);
    float dotsPerInch = 0;
    if (SDL_GetDisplayDPI(display, &dotsPerInch, nullptr, nullptr) != 0)
        dotsPerInch = 0;
    const Vector2 size{static_cast<float>(width), static_cast<float>(height)};
    SetScreen({size, {{}, size}, OrientationOf(display), dotsPerInch});
}

void Window::State::Add(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_QUIT:
        return frames.Quit();
    case SDL_APP_WILLENTERBACKGROUND:
        return frames.SetPaused(true);
    case SDL_APP_DIDENTERFOREGROUND:
        return frames.SetPaused(false);
    case SDL_WINDOWEVENT:
        return AddWindowEvent(event.window);
    case SDL_DISPLAYEVENT:
        return TellScreen();

    case SDL_MOUSEMOTION:
        return AddMouse(InputEvent::Kind::PointerMoved, event.motion.x, event.motion.y);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // The left button acts as a finger. Other buttons are ignored, so that they don't end its press.
        if (event.button.button == SDL_BUTTON_LEFT)
            AddMouse(
                event.type == SDL_MOUSEBUTTONDOWN ? InputEvent::Kind::PointerDown : InputEvent::Kind::PointerUp,
                event.button.x, event.button.y);
        return;
    case SDL_MOUSEWHEEL:
        AddMouse(InputEvent::Kind::Scrolled, event.wheel.mouseX, event.wheel.mouseY);
        events.back().scroll = {event.wheel.preciseX, event.wheel.preciseY};
        return;

    case SDL_FINGERDOWN:
        return AddFinger(InputEvent::Kind::PointerDown, event.tfinger);
    case SDL_FINGERMOTION:
        return AddFinger(InputEvent::Kind::PointerMoved, event.tfinger);
    case SDL_FINGERUP:
        return AddFinger(InputEvent::Kind::PointerUp, event.tfinger);

    case SDL_KEYDOWN:
        if (const Key key = KeyOf(event.key.keysym); key != Key::None)
            events.push_back(
                {.kind = InputEvent::Kind::KeyDown,
                 .key = key,
                 .isShiftDown = (event.key.keysym.mod & KMOD_SHIFT) != 0});
        return;
    case SDL_TEXTINPUT:
        events.push_back({.kind = InputEvent::Kind::TextEntered, .text = event.text.text});
        return;
    case SDL_TEXTEDITING:
        events.push_back({.kind = InputEvent::Kind::TextComposing, .text = event.edit.text});
        return;
    default:
        return;
    }
}

void Window::State::AddWindowEvent(const SDL_WindowEvent& event)
{
    switch (event.event)
    {
    case SDL_WINDOWEVENT_CLOSE: // SDL_QUIT never follows, because Display keeps a hidden window open
        return frames.Quit();
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        return TellScreen();
    case SDL_WINDOWEVENT_EXPOSED:
        return SceneObject::MarkChanged(); // redraws, because the window's content is lost
    case SDL_WINDOWEVENT_MINIMIZED:
        return frames.SetPaused(true);
    case SDL_WINDOWEVENT_RESTORED:
        return frames.SetPaused(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        return frames.SetFocused(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
        CancelPointers();
        return frames.SetFocused(false);
    default:
        return;
    }
}

void Window::State::AddMouse(InputEvent::Kind kind, int x, int y)
{
    int width = 1;
    int height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const Vector2 middle{static_cast<float>(x) + 0.5F, static_cast<float>(height - y) - 0.5F};
    const Vector2 pixels{
        CurrentScreen().size.x / static_cast<float>(width), CurrentScreen().size.y / static_cast<float>(height)};
    AddPointer({.kind = kind, .pointer = k_mouse, .position = middle * pixels});
}

void Window::State::AddFinger(InputEvent::Kind kind, const SDL_TouchFingerEvent& finger)
{
    const auto [found, isNew] = fingers.try_emplace(finger.fingerId);
    if (isNew)
    {
        // The lowest number that no other finger has.
        int pointer = 0;
        while (std::ranges::any_of(
            fingers, [&](const auto& other) { return other.first != finger.fingerId && other.second == pointer; }))
            ++pointer;
        found->second = pointer;
    }
    AddPointer(
        {.kind = kind, .pointer = found->second, .position = Vector2{finger.x, 1 - finger.y} * CurrentScreen().size});
    if (kind == InputEvent::Kind::PointerUp)
        fingers.erase(found);
}

void Window::State::AddPointer(InputEvent event)
{
    if (event.kind == InputEvent::Kind::PointerDown)
        pressed[event.pointer] = event.position;
    else if (event.kind == InputEvent::Kind::PointerUp)
        pressed.erase(event.pointer);
    else if (const auto found = pressed.find(event.pointer); found != pressed.end())
        found->second = event.position;
    events.push_back(std::move(event));
}

void Window::State::CancelPointers()
{
    for (const auto& [pointer, position] : std::exchange(pressed, {}))
        events.push_back({.kind = InputEvent::Kind::PointerLost, .pointer = pointer, .position = position});
    fingers.clear();
}

} // namespace Platform
