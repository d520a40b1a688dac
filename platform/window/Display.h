#pragma once

#include <string>

struct SDL_Window;

// The display, if there is one, and the program's only OpenGL context. It lasts until the program ends, so that
// textures don't care which windows come and go.
namespace Platform::Display
{

// Makes the context unless there is one; without a display, or when the display knows no OpenGL, it draws into memory.
// Throws std::runtime_error when that doesn't work either.
void Start();

SDL_Window* OpenWindow(const std::string& title, int width, int height);
void CloseWindow(SDL_Window* window);

// The one that shows the frames; null when nothing is to be seen.
SDL_Window* ShownWindow();

// From now on, showing a frame waits for the display, if it can show exactly this many a second; otherwise never.
void SetFrameRate(int framesPerSecond);

} // namespace Platform::Display
