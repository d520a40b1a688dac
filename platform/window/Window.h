#pragma once

#include "platform/window/InputEvent.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Platform
{

class FrameLoop;

// The game's window. Reports the screen's size and safe area (SetScreen), and pause, focus and quit to the frame loop.
// Works without a display, too, but shows nothing.
class Window
{
public:
    Window(FrameLoop& frames, const std::string& title, int width, int height);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // All events since the last call, in order. Called once per frame, in the input phase.
    std::vector<InputEvent> TakeEvents();

    // Called for each file that is dropped onto the window.
    std::function<void(const std::string& path)> fileDropped;

    // Hides the window when the player has closed it, but the program has to run on for a moment.
    void Hide();

    void StartTextInput(); // shows a phone's keyboard
    void StopTextInput();

    static std::string ClipboardText();
    static void SetClipboardText(const std::string& text);

private:
    struct State;
    std::unique_ptr<State> _state;
};

} // namespace Platform
