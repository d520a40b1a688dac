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

// All that an interface needs to be seen, touched and moved, put into the frame loop in the right order. The game has
// one, and so has every program that shows a part of it.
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
    bool isDrawn = true; // off where nobody looks, as in tests that only press buttons

private:
    std::vector<DisposableHandle> _hooks;
};

} // namespace Platform
