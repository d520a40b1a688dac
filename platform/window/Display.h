#pragma once

#include <string>

struct SDL_Window;

namespace Platform
{
struct Pixels;
}

// The display, if there is one, and the program's only OpenGL context. The context lasts until the program ends, so
// that textures outlive windows.
namespace Platform::Display
{

// Creates the context unless it exists. Without a display, or if the display doesn't support OpenGL, it renders
// offscreen. Throws std::runtime_error when that doesn't work either.
void Start();

// Shrinks a window's size, keeping its aspect ratio, until the window fits on the display with its title bar. Does
// nothing when rendering offscreen.
void ShrinkToFit(int& width, int& height);

SDL_Window* OpenWindow(const std::string& title, int width, int height);
void CloseWindow(SDL_Window* window);

// The icon in the visible window's title bar and in the desktop's list of windows.
void SetIcon(Pixels icon);

// The visible window; null when rendering offscreen.
SDL_Window* ShownWindow();

// The code of the system's language, as in "de"; empty if it is unknown.
std::string Language();

// Turns vsync on if the display's refresh rate is a multiple of this frame rate, and off otherwise.
void SetFrameRate(int framesPerSecond);

} // namespace Platform::Display
