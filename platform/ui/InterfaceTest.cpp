#include "platform/ui/Interface.h"

#include "platform/drawing/Image.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/Screen.h"
#include "platform/text/FontFamily.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/TextField.h"

#include <gtest/gtest.h>
#include <SDL2/SDL.h>

namespace Platform
{
namespace
{

struct InterfaceTest : testing::Test
{
    ~InterfaceTest() override { SetScreen({}); }

    void Click(int x, int y)
    {
        for (const Uint32 type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP})
        {
            SDL_Event event{.type = type};
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
            SDL_PushEvent(&event);
        }
        frames.Step(1.0 / 60);
    }
    void Press(SDL_Keycode key, int modifiers = KMOD_NONE)
    {
        SDL_Event event{.type = SDL_KEYDOWN};
        event.key.keysym = {SDL_SCANCODE_UNKNOWN, key, static_cast<Uint16>(modifiers), 0};
        SDL_PushEvent(&event);
        frames.Step(1.0 / 60);
    }

    FrameLoop frames;
    Interface interface{frames, "Test", 300, 200};
    SceneObject& canvas = interface.scenes.Active().AddObject("Canvas");
};

TEST_F(InterfaceTest, AFrameLaysOutDrawsAndTakesClicks)
{
    canvas.Add<Canvas>().SetFillsScreen(true);
    auto& row = AddRow(canvas, Fill());
    row.Object().AddChild("Left");
    SceneObject& right = row.Object().AddChild("Right");
    Image& image = right.Add<Image>();
    image.SetColor({1, 0, 0, 1});
    int clicks = 0;
    right.Add<Button>().onClick.Add([&] { ++clicks; });
    frames.Step(1.0 / 60);

    const auto red = [&](int x) {
        const Pixels picture = interface.renderer.Capture();
        return picture.rgba.at(std::size_t{4} * (100 * picture.width + x));
    };
    EXPECT_EQ(red(149), 0);
    EXPECT_EQ(red(150), 255);
    Click(149, 100);
    EXPECT_EQ(clicks, 0);
    Click(150, 100);
    EXPECT_EQ(clicks, 1);

    for (const bool isMinimised : {true, false})
    {
        frames.SetPaused(isMinimised);
        image.SetColor({0, 0, 0, 1});
        frames.Step(1.0 / 60);
        EXPECT_EQ(red(150), isMinimised ? 255 : 0);
    }
}

TEST_F(InterfaceTest, TextGoesThroughTheClipboard)
{
    canvas.Add<Canvas>().SetFillsScreen(true);
    auto& field = AddTextField(canvas, Fill());
    frames.Step(1.0 / 60);
    EXPECT_FALSE(SDL_IsTextInputActive());
    Click(100, 100);
    EXPECT_TRUE(SDL_IsTextInputActive());

    Window::SetClipboardText("Two\nlines");
    Press(SDLK_v, KMOD_CTRL);
    EXPECT_EQ(field.GetText(), "Two lines");
    Press(SDLK_a, KMOD_CTRL);
    Press(SDLK_x, KMOD_CTRL);
    EXPECT_EQ(field.GetText(), "");
    EXPECT_EQ(Window::ClipboardText(), "Two lines");

    Press(SDLK_RETURN);
    EXPECT_FALSE(SDL_IsTextInputActive());
}

} // namespace
} // namespace Platform
