#include "platform/window/Window.h"

#include "platform/frame/FrameLoop.h"
#include "platform/scene/Screen.h"

#include <gmock/gmock.h>
#include <SDL2/SDL.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;
using Kind = InputEvent::Kind;

struct WindowTest : testing::Test
{
    WindowTest() { window.TakeEvents(); }
    ~WindowTest() override { SetScreen({}); }

    static void Push(SDL_Event event) { SDL_PushEvent(&event); }
    static void PushMouse(Uint32 type, int x, int y, Uint8 button = SDL_BUTTON_LEFT)
    {
        SDL_Event event{.type = type};
        if (type == SDL_MOUSEMOTION)
        {
            event.motion.x = x;
            event.motion.y = y;
        }
        else
        {
            event.button.button = button;
            event.button.x = x;
            event.button.y = y;
        }
        Push(event);
    }
    static void PushFinger(Uint32 type, SDL_FingerID id, float x, float y)
    {
        SDL_Event event{.type = type};
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        Push(event);
    }
    static void PushWindow(Uint8 kind)
    {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.event = kind;
        Push(event);
    }

    // The kind, pointer and position of each event.
    std::vector<std::tuple<Kind, int, Vector2>> Take()
    {
        std::vector<std::tuple<Kind, int, Vector2>> taken;
        for (const InputEvent& event : window.TakeEvents())
            taken.emplace_back(event.kind, event.pointer, event.position);
        return taken;
    }

    FrameLoop frames;
    Window window{frames, "Test", 200, 100};
};

TEST_F(WindowTest, TellsTheScreen)
{
    EXPECT_EQ(CurrentScreen().size, (Vector2{200, 100}));
    EXPECT_EQ(CurrentScreen().safeArea, (Rect{{0, 0}, {200, 100}}));

    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 120, 300);
    window.TakeEvents();
    EXPECT_EQ(CurrentScreen().size, (Vector2{120, 300}));
}

TEST_F(WindowTest, PointersCountFromTheLowerLeftCorner)
{
    PushMouse(SDL_MOUSEBUTTONDOWN, 0, 0);
    PushMouse(SDL_MOUSEMOTION, 199, 99);
    PushMouse(SDL_MOUSEBUTTONDOWN, 199, 99, SDL_BUTTON_RIGHT); // doesn't end the left button's press
    PushMouse(SDL_MOUSEBUTTONUP, 199, 99, SDL_BUTTON_RIGHT);
    PushMouse(SDL_MOUSEBUTTONUP, 10, 20);
    EXPECT_THAT(
        Take(), ElementsAre(
                    std::tuple(Kind::PointerDown, 0, Vector2{0.5F, 99.5F}),
                    std::tuple(Kind::PointerMoved, 0, Vector2{199.5F, 0.5F}),
                    std::tuple(Kind::PointerUp, 0, Vector2{10.5F, 79.5F})));
}

TEST_F(WindowTest, FingersKeepTheirNumbersAndLeaveThemToLaterOnes)
{
    PushFinger(SDL_FINGERDOWN, 77, 0.5F, 0.25F);
    PushFinger(SDL_FINGERDOWN, 12, 0.25F, 0.25F);
    PushFinger(SDL_FINGERUP, 77, 0.5F, 0.5F);
    PushFinger(SDL_FINGERMOTION, 12, 0, 0);
    PushFinger(SDL_FINGERDOWN, 5, 1, 1);
    EXPECT_THAT(
        Take(),
        ElementsAre(
            std::tuple(Kind::PointerDown, 0, Vector2{100, 75}), std::tuple(Kind::PointerDown, 1, Vector2{50, 75}),
            std::tuple(Kind::PointerUp, 0, Vector2{100, 50}), std::tuple(Kind::PointerMoved, 1, Vector2{0, 100}),
            std::tuple(Kind::PointerDown, 0, Vector2{200, 0})));
}

TEST_F(WindowTest, LosingTheFocusEndsTouches)
{
    PushFinger(SDL_FINGERDOWN, 1, 0.5F, 0.5F);
    PushWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    PushWindow(SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_THAT(
        Take(),
        ElementsAre(
            std::tuple(Kind::PointerDown, 0, Vector2{100, 50}), std::tuple(Kind::PointerLost, 0, Vector2{100, 50})));
    EXPECT_FALSE(frames.IsFocused());
    EXPECT_TRUE(frames.IsPaused());

    PushWindow(SDL_WINDOWEVENT_RESTORED);
    PushWindow(SDL_WINDOWEVENT_CLOSE);
    window.TakeEvents();
    EXPECT_FALSE(frames.IsPaused());
    EXPECT_TRUE(frames.HasQuit());
}

} // namespace
} // namespace Platform
