#pragma once

#include "platform/drawing/Renderer.h"
#include "platform/reactive/DisposableHandle.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/VisibleGraphics.h"
#include "platform/tween/Tweens.h"
#include "platform/ui/Pointers.h"
#include "platform/window/Window.h"

#include <span>
#include <string>
#include <vector>

namespace Platform
{

// Everything that an interface needs for drawing, input and animation, hooked into the frame loop in the right order.
// The game has one, and so does every tool that shows a part of the game.
struct Interface
{
    Interface(
        FrameLoop& frames, const std::string& title, int width, int height,
        std::span<const SceneTemplate> sceneTemplates = {});

    Window window;
    Renderer renderer;
    Tweens tweens;
    Scenes scenes;
    VisibleGraphics graphics;
    Pointers pointers{graphics};
    bool isDrawn = true; // false skips drawing, as in tests that only press buttons

private:
    std::vector<DisposableHandle> _hooks;
};

} // namespace Platform
