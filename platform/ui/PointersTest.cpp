#include "platform/base/LogCapture.h"
#include "platform/drawing/Image.h"
#include "platform/scene/Canvas.h"
#include "platform/ui/Button.h"
#include "platform/ui/TestInput.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string>& Heard()
{
    static std::vector<std::string> heard;
    return heard;
}
std::vector<std::string> TakeHeard() { return std::exchange(Heard(), {}); }

// Logs the events that it receives, with the name of its object.
struct Listener : Component
{
    void Note(const char* what) { Heard().push_back(Object().Name() + " " + what); }
};
struct Pressable : Listener, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    void OnPointerDown(const PointerEvent&) override { Note("down"); }
    void OnPointerUp(const PointerEvent&) override { Note("up"); }
    void OnPointerClick(const PointerEvent&) override { Note("click"); }
};
struct Draggable : Listener, IDragHandler
{
    bool CatchPress(const PointerEvent&) override { return catches; }
    void OnBeginDrag(const PointerEvent&) override { Note("begin"); }
    void OnDrag(const PointerEvent& event) override
    {
        Note("drag");
        last = event;
    }
    void OnEndDrag(const PointerEvent&) override { Note("end"); }

    PointerEvent last;
    bool catches = false;
};
struct DropTarget : Listener, IDropHandler
{
    void OnDrop(const PointerEvent& event) override
    {
        Note("drop");
        dropped = event.dragged;
    }
    Ref<SceneObject> dropped;
};

struct PointersTest : TestInput
{
    PointersTest() { TakeHeard(); }
};

TEST_F(PointersTest, AClickNeedsBothEndsOnTheSameObject)
{
    AddArea("left", {0, 0}, {100, 100}).Add<Pressable>();
    AddArea("right", {100, 0}, {100, 100}).Add<Pressable>();

    Tap({50, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("left down", "left up", "left click"));

    // If nothing can be dragged, a finger may move within the button and still click it.
    Down({50, 50});
    Move({90, 90});
    Up({10, 10});
    EXPECT_THAT(TakeHeard(), ElementsAre("left down", "left up", "left click"));

    Down({50, 50});
    Up({150, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("left down", "left up"));

    Tap({50, 150});
    EXPECT_THAT(TakeHeard(), IsEmpty());
}

TEST_F(PointersTest, ListsScrollUnderTheirButtons)
{
    SceneObject& list = AddArea("list", {0, 0}, {400, 400});
    auto& draggable = list.Add<Draggable>();
    AddArea("button", {0, 0}, {400, 100}, &list).Add<Pressable>();

    Down({50, 50});
    Move({50, 59}); // too little to start a drag
    Up({50, 59});
    EXPECT_THAT(TakeHeard(), ElementsAre("button down", "button up", "button click"));

    Down({50, 50});
    Move({50, 60});
    Move({50, 300});
    EXPECT_EQ(draggable.last.pressPosition, (Vector2{50, 50}));
    EXPECT_EQ(draggable.last.movement, (Vector2{0, 240}));
    Move({50, 50});
    Up({50, 50});
    EXPECT_THAT(
        TakeHeard(),
        ElementsAre("button down", "button up", "list begin", "list drag", "list drag", "list drag", "list end"));

    // After a swift movement, the release may be the only event.
    Down({50, 50});
    Up({50, 300});
    EXPECT_THAT(TakeHeard(), ElementsAre("button down", "button up", "list begin", "list drag", "list end"));

    draggable.catches = true;
    Tap({50, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("list begin", "list end"));
}

TEST_F(PointersTest, DraggingStartsAfterAMillimetreAndAHalf)
{
    SetScreen({.dotsPerInch = 254}); // 10 pixels per millimetre
    AddArea("card", {0, 0}, {400, 400}).Add<Draggable>();
    Down({50, 50});
    Move({64, 50});
    EXPECT_THAT(TakeHeard(), IsEmpty());
    Move({65, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("card begin", "card drag"));
}

TEST_F(PointersTest, DropsComeBeforeTheEndOfTheDrag)
{
    SceneObject& card = AddArea("card", {0, 0}, {100, 100});
    card.Add<Pressable>();
    card.Add<Draggable>();
    auto& target = AddArea("wheel", {200, 0}, {100, 100}).Add<DropTarget>();
    Down({50, 50});
    Move({150, 50});
    Up({250, 50});
    EXPECT_THAT(
        TakeHeard(),
        ElementsAre("card down", "card begin", "card drag", "card drag", "card up", "wheel drop", "card end"));
    EXPECT_EQ(target.dropped, &card);

    Down({50, 50});
    Move({250, 50});
    Lose({250, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("card down", "card begin", "card drag", "card up", "card end"));
}

TEST_F(PointersTest, SeveralFingersAtOnce)
{
    AddArea("left", {0, 0}, {100, 100}).Add<Pressable>();
    AddArea("right", {100, 0}, {100, 100}).Add<Draggable>();
    Down({50, 50}, 0);
    Down({150, 50}, 1);
    Move({199, 50}, 1);
    Up({50, 50}, 0);
    Up({199, 50}, 1);
    EXPECT_THAT(
        TakeHeard(), ElementsAre("left down", "right begin", "right drag", "left up", "left click", "right end"));
}

TEST_F(PointersTest, OnlyWhatIsSeenOnTopIsTouched)
{
    struct Case
    {
        const char* what;
        std::function<void(SceneObject& cover)> prepare;
        bool isTouched;
    };
    const std::vector<Case> cases = {
        {"plain", [](SceneObject&) {}, true},
        {"switched off", [](SceneObject& cover) { cover.SetActive(false); }, false},
        {"a graphic without touches", [](SceneObject& cover) { cover.Find<Graphic>()->SetTakesTouches(false); }, false},
        {"a group without touches", [](SceneObject& cover) { cover.Add<CanvasGroup>().SetTakesTouches(false); }, false},
        {"a canvas without touches", [](SceneObject& cover) { cover.Add<Canvas>().SetTakesTouches(false); }, false},
        {"behind", [](SceneObject& cover) { cover.MoveFirst(); }, false},
        {"scaled to nothing", [](SceneObject& cover) { cover.SetLocalScale(0); }, false},
        {"flat", [](SceneObject& cover) { cover.SetLocalScale({1, 1, 0}); }, true},
        {"turned away from the point",
         [](SceneObject& cover) {
             cover.SetSizeDelta({200, 20});
             cover.SetLocalRotation(Quaternion::FromDegrees({0, 0, 90}));
         },
         false},
        {"masked",
         [](SceneObject& cover) {
             SceneObject& frame = cover.Parent()->AddChild("frame");
             frame.SetSizeDelta({100, 100});
             frame.Add<Mask>();
             cover.SetParent(&frame, Keep::Place);
         },
         false}};
    AddArea("behind", {0, 0}, {200, 200}).Add<Pressable>();
    for (const Case& expected : cases)
    {
        SceneObject& cover = AddArea("cover", {0, 0}, {200, 200});
        cover.Add<Pressable>();
        expected.prepare(cover);
        Down({30, 100});
        EXPECT_THAT(TakeHeard(), ElementsAre(expected.isTouched ? "cover down" : "behind down")) << expected.what;
        Up({30, 100});
        TakeHeard();
        Destroy(cover);
    }
}

// While a finger still holds a card, the card may return to its pool and be reused as another one.
TEST_F(PointersTest, WhatIsHiddenLosesTheTouchButHearsItsEnd)
{
    SceneObject& card = AddArea("card", {0, 0}, {100, 100});
    card.Add<Pressable>();
    card.Add<Draggable>();
    AddArea("wheel", {200, 0}, {100, 100}).Add<DropTarget>();
    const auto reuse = [&card] {
        card.SetActive(false);
        card.SetActive(true);
    };
    Down({50, 50});
    Move({150, 50});
    TakeHeard();
    reuse();
    Move({250, 50});
    Up({250, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("card up", "card end"));

    Down({50, 50});
    reuse();
    Up({50, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("card down", "card up"));

    Down({50, 50});
    card.SetActive(false);
    Up({50, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("card down", "card up"));
}

TEST_F(PointersTest, HandlersMayDestroyEverything)
{
    struct Destroyer : Listener, IPointerDownHandler, IDragHandler, IPointerClickHandler
    {
        void End(int which)
        {
            if (which == when)
                Destroy(*Object().Parent());
        }
        void OnPointerDown(const PointerEvent&) override { End(0); }
        void OnBeginDrag(const PointerEvent&) override { End(1); }
        void OnDrag(const PointerEvent&) override { End(2); }
        void OnEndDrag(const PointerEvent&) override { End(3); }
        void OnPointerClick(const PointerEvent&) override { End(4); }
        int when = 0;
    };
    for (int when = 0; when <= 4; ++when)
    {
        SceneObject& panel = AddArea("panel", {0, 0}, {200, 200});
        SceneObject& button = AddArea("button", {0, 0}, {200, 200}, &panel);
        button.Add<Destroyer>().when = when;
        button.Add<Pressable>();
        const Ref<SceneObject> watched = button;
        if (when == 4)
            Tap({50, 50});
        else
        {
            Down({50, 50});
            Move({150, 50});
            Frame(); // frees the destroyed objects
            Move({50, 50});
            Up({50, 50});
        }
        EXPECT_FALSE(watched) << when;
        Frame();
    }
}

TEST_F(PointersTest, AFailingHandlerStopsNobodyElse)
{
    struct Failing : Component, IPointerDownHandler
    {
        void OnPointerDown(const PointerEvent&) override { throw std::runtime_error("No."); }
    };
    SceneObject& button = AddArea("button", {0, 0}, {100, 100});
    button.Add<Failing>();
    button.Add<Pressable>();
    const Log::Capture log;
    Tap({50, 50});
    EXPECT_THAT(TakeHeard(), ElementsAre("button down", "button up", "button click"));
    EXPECT_THAT(log.Texts(Log::Level::Error), ElementsAre("Input for \"button\" failed: runtime_error: No."));
}

TEST_F(PointersTest, ButtonsTellWhatStateTheyAreIn)
{
    SceneObject& panel = AddArea("panel", {0, 0}, {100, 100});
    auto& group = panel.Add<CanvasGroup>();
    auto& button = AddArea("button", {0, 0}, {100, 100}, &panel).Add<Button>();
    int clicks = 0;
    button.onClick.Add([&] { ++clicks; });
    std::vector<ControlState> states;
    button.onStateChanged.Add([&](ControlState state, bool isAnimated) {
        if (isAnimated)
            states.push_back(state);
    });
    Tap({50, 50});
    EXPECT_THAT(std::exchange(states, {}), ElementsAre(ControlState::Pressed, ControlState::Normal));
    EXPECT_EQ(clicks, 1);

    // With two fingers, a button stays pressed until both are released.
    Down({50, 50}, 0);
    Down({60, 50}, 1);
    Up({50, 50}, 0);
    EXPECT_THAT(std::exchange(states, {}), ElementsAre(ControlState::Pressed));
    Up({60, 50}, 1);
    EXPECT_THAT(std::exchange(states, {}), ElementsAre(ControlState::Normal));
    EXPECT_EQ(std::exchange(clicks, 1), 3);

    group.SetInteractive(false);
    Frame();
    Tap({50, 50});
    EXPECT_THAT(std::exchange(states, {}), ElementsAre(ControlState::Disabled));
    EXPECT_EQ(clicks, 1);

    group.SetInteractive(true);
    Frame();
    Down({50, 50});
    button.SetEnabled(false);
    button.SetEnabled(true);
    EXPECT_THAT(states, ElementsAre(ControlState::Normal, ControlState::Pressed));
    EXPECT_EQ(button.State(), ControlState::Normal);
}

} // namespace
} // namespace Platform
