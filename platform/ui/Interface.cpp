#include "platform/ui/Interface.h"

#include "platform/drawing/FrostedGlass.h"
#include "platform/ui/LayoutPass.h"
#include "platform/window/Display.h"

namespace Platform
{

Interface::Interface(
    FrameLoop& frames, const std::string& title, int width, int height, std::span<const SceneTemplate> sceneTemplates)
    : window(frames, title, width, height), tweens(frames), scenes(frames, sceneTemplates)
{
    BlurFrame(); // compiles its shaders now, so that the first dialog doesn't wait for them
    _hooks.push_back(frames.On(FrameEvent::Input, [this, isTyping = false]() mutable {
        for (const InputEvent& event : window.TakeEvents())
            pointers.Handle(event);
        const bool wantsKeyboard = bool(pointers.KeyboardFocus());
        if (std::exchange(isTyping, wantsKeyboard) != wantsKeyboard)
            wantsKeyboard ? window.StartTextInput() : window.StopTextInput();
    }));
    _hooks.push_back(frames.On(FrameEvent::Layout, [] { ArrangeLayouts(); }));
    _hooks.push_back(frames.On(FrameEvent::Draw, [this, &frames] {
        Display::SetFrameRate(frames.TargetFrameRate());
        if (isDrawn && !frames.IsPaused()) // nobody sees a minimised window
            renderer.Draw(graphics);
    }));
}

} // namespace Platform
