#include "platform/window/Display.h"

#include "platform/base/Log.h"
#include "platform/pixels/Pixels.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include <string_view>
#include <utility>

#if __has_feature(address_sanitizer)
// Mesa's drivers keep some memory until the program ends, whatever we free.
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
#endif

namespace Platform::Display
{
namespace
{

constexpr const char* k_withoutDisplay = "offscreen"; // SDL's driver for offscreen rendering

SDL_Window* s_hiddenWindow = nullptr; // never shown: keeps the context while there is no other window
SDL_Window* s_shown = nullptr;
SDL_GLContext s_context = nullptr;
int s_frameRate = 0;

void SetHints()
{
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // lets Ctrl+C end the program
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // don't report a touch as a mouse event, too
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that activates the window also counts
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY"))
        SDL_SetHint(SDL_HINT_VIDEODRIVER, k_withoutDisplay);
}

// Keeps the program running when the connection to the display breaks. By default, Xlib would end it.
void SurviveLoss()
{
    SDL_SysWMinfo info{};
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(s_hiddenWindow, &info) || info.subsystem != SDL_SYSWM_X11)
        return;
    XSetIOErrorHandler([](::Display*) { return 0; });
    XSetIOErrorExitHandler(
        info.info.x11.display,
        [](::Display*, void*) {
            Log::Error("The display is lost. The game goes on without it.");
            s_shown = nullptr;
        },
        nullptr);
}

// Creates the context. On failure, it releases everything again.
bool TryStart()
{
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return false;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // no depth buffer, because we draw into framebuffers of our own
    s_hiddenWindow = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    s_context = s_hiddenWindow ? SDL_GL_CreateContext(s_hiddenWindow) : nullptr;
    if (s_context)
    {
        SurviveLoss();
        return true;
    }

    const std::string reason = SDL_GetError();
    if (s_hiddenWindow)
        SDL_DestroyWindow(s_hiddenWindow);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_SetError("%s", reason.c_str());
    return false;
}

bool IsOffscreen() { return std::string_view(SDL_GetCurrentVideoDriver()) == k_withoutDisplay; }

} // namespace

void Start()
{
    if (s_context)
        return;
    SetHints();
    if (TryStart())
        return;
    Log::Warning(std::string("No display: drawing into memory. ") + SDL_GetError());
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, k_withoutDisplay, SDL_HINT_OVERRIDE);
    if (!TryStart())
        throw std::runtime_error(std::string("OpenGL 3.3 is missing: ") + SDL_GetError());
}

void ShrinkToFit(int& width, int& height)
{
    Start();
    SDL_Rect room{};
    if (IsOffscreen() || SDL_GetDisplayUsableBounds(0, &room) != 0)
        return;
    constexpr double k_share = 0.9; // the rest is for the title bar, and for panels that Wayland doesn't report
    const double scale = std::min({1.0, k_share * room.w / width, k_share * room.h / height});
    width = static_cast<int>(std::lround(scale * width));
    height = static_cast<int>(std::lround(scale * height));
}

SDL_Window* OpenWindow(const std::string& title, int width, int height)
{
    Start();
    SDL_Window* window = SDL_CreateWindow(
        title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
        SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window || SDL_GL_MakeCurrent(window, s_context) != 0)
        throw std::runtime_error(std::string("The window can't be opened: ") + SDL_GetError());
    if (!IsOffscreen())
        s_shown = window;
    s_frameRate = 0;
    SetFrameRate(60);
    return window;
}

void CloseWindow(SDL_Window* window)
{
    SDL_GL_MakeCurrent(s_hiddenWindow, s_context);
    if (s_shown == window)
        s_shown = nullptr;
    SDL_DestroyWindow(window);
}

void SetIcon(Pixels icon)
{
    if (!s_shown)
        return;
    constexpr int k_bytesPerPixel = 4;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        icon.rgba.data(), icon.width, icon.height, k_bytesPerPixel * 8, k_bytesPerPixel * icon.width,
        SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(s_shown, surface);
    SDL_FreeSurface(surface);
}

SDL_Window* ShownWindow() { return s_shown; }

std::string Language()
{
    // In gettext's order. SDL_GetPreferredLocales prefers LANG, which some desktops set for dates and numbers alone.
    for (const char* const name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* const value = std::getenv(name); value && *value)
        {
            const std::string_view languages(value);
            return std::string(languages.substr(0, languages.find_first_of("_.@:")));
        }
    return "";
}

void SetFrameRate(int framesPerSecond)
{
    if (!s_shown || std::exchange(s_frameRate, framesPerSecond) == framesPerSecond)
        return;
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(std::max(SDL_GetWindowDisplayIndex(s_shown), 0), &mode);
    const double refreshes = static_cast<double>(mode.refresh_rate) / framesPerSecond; // refreshes per frame, or 0
    constexpr double k_tolerance = 0.03;
    const bool fits = refreshes > 0.5 && std::abs(refreshes / std::round(refreshes) - 1) < k_tolerance;
    SDL_GL_SetSwapInterval(fits ? static_cast<int>(std::lround(refreshes)) : 0);
}

} // namespace Platform::Display
