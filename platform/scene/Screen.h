#pragma once

#include "platform/scene/Geometry.h"

namespace Platform
{

enum class Orientation
{
    Portrait,
    PortraitUpsideDown,
    LandscapeLeft,
    LandscapeRight
};

struct Screen
{
    Vector2 size = {1080, 1920};            // in pixels
    Rect safeArea = {{0, 0}, {1080, 1920}}; // free of notches and rounded corners, in pixels from the lower left
    Orientation orientation = Orientation::Portrait;
    float dotsPerInch = 0; // 0 when unknown

    friend bool operator==(const Screen&, const Screen&) = default;
};

// The screen that the app runs on.
const Screen& CurrentScreen();
// Called by the window, or by a test. Canvases that fill the screen are resized at once.
void SetScreen(const Screen& screen);

} // namespace Platform
