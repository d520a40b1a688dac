#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/LayoutPass.h"
#include "platform/ui/ScrollBar.h"
#include "platform/ui/ScrollMotion.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TestInput.h"

#include <gmock/gmock.h>

#include <cmath>

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::FloatNear;

TEST(ScrollMotionTest, MovesAlikeAtAnyFrameRate)
{
    struct Case
    {
        const char* what;
        ScrollMotion start;
        float afterwards;
    };
    for (const Case& expected :
         {Case{"glides to a stand", {1000, 2000}, 2000}, Case{"is caught at the end", {4000, 8000}, 5000},
          Case{"is caught at the start", {300, -3000}, 0}, Case{"comes back", {-300, 0}, 0},
          Case{"is thrown back inside", {5200, -8000}, 3180}})
    {
        std::vector<float> halfway;
        for (const int rate : {10, 30, 60, 120})
        {
            ScrollMotion motion = expected.start;
            for (int frame = 0; frame < 5 * rate; ++frame)
            {
                if (frame == rate / 5)
                    halfway.push_back(motion.position);
                motion.Advance(1.0F / static_cast<float>(rate), 5000);
            }
            EXPECT_NEAR(motion.position, expected.afterwards, 30) << expected.what << " at " << rate;
            EXPECT_EQ(motion.velocity, 0) << expected.what << " at " << rate;
        }
        EXPECT_THAT(halfway, testing::Each(FloatNear(halfway[0], 0.1F))) << expected.what;
    }
}

TEST(ScrollMotionTest, StretchesEndlesslyButNeverByMoreThanTheView)
{
    EXPECT_EQ(WithResistance(300, 1000, 500), 300);
    EXPECT_NEAR(WithResistance(-10, 1000, 500), -5.5F, 0.1F);
    EXPECT_GT(WithResistance(-1e6F, 1000, 500), -500);
    for (const float position : {-700.0F, -10.0F, 0.0F, 400.0F, 1000.0F, 1300.0F})
        EXPECT_NEAR(WithoutResistance(WithResistance(position, 1000, 500), 1000, 500), position, 0.1F);
}

struct ScrollTest : TestInput
{
    ScrollTest()
    {
        view.content->SetSizeDelta({0, 3000});
        view.onValueChanged.Add([this](Vector2 position) { told.push_back(position.y); });
        Frame();
        Frame();
    }

    float Scrolled() const { return view.content->AnchoredPosition().y; }
    void WaitUntilStill()
    {
        for (int frame = 0; frame < 600; ++frame)
            Frame();
    }
    // Leaves the finger on the screen.
    void Drag(Vector2 from, Vector2 to, int frameCount)
    {
        Down(from);
        for (int i = 1; i <= frameCount; ++i)
        {
            Frame();
            Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frameCount)));
        }
    }

    ScrollView& view = AddScrollView(canvas, Centre(1000, 1000));
    std::vector<float> told;
};

TEST_F(ScrollTest, FollowsTheFingerAndGlidesOn)
{
    EXPECT_THAT(std::exchange(told, {}), ElementsAre(1)); // once after the first layout

    Drag({540, 700}, {540, 1000}, 10);
    EXPECT_EQ(Scrolled(), 270); // the first 30 units only start the drag
    Up({540, 1000});
    Frame();
    // 30 units per frame, at 60 frames per second.
    EXPECT_NEAR(view.Velocity().y, 1800, 60);
    WaitUntilStill();
    EXPECT_NEAR(Scrolled(), 270 + 900, 30);
    EXPECT_NEAR(told.back(), 1 - Scrolled() / 2000, 1e-5);

    const auto revision = SceneObject::Revision();
    told.clear();
    WaitUntilStill();
    EXPECT_EQ(SceneObject::Revision(), revision);
    EXPECT_TRUE(told.empty());
}

TEST_F(ScrollTest, AFingerThatRestsGivesNoMomentum)
{
    Drag({540, 700}, {540, 1000}, 5);
    for (int i = 0; i < 6; ++i)
        Frame();
    const float held = Scrolled();
    Up({540, 1000});
    WaitUntilStill();
    EXPECT_EQ(Scrolled(), held);
}

TEST_F(ScrollTest, ATapStopsAMovingListWithoutPressingWhatLiesOnIt)
{
    int clicks = 0;
    SceneObject& row = AddArea("Row", {0, 0}, {1000, 3000}, view.content.Get());
    row.Add<Button>().onClick.Add([&] { ++clicks; });
    Drag({540, 700}, {540, 1000}, 5);
    Up({540, 1000});
    Frame();
    const float stopped = Scrolled();
    Tap({540, 900});
    WaitUntilStill();
    EXPECT_EQ(Scrolled(), stopped);
    EXPECT_EQ(clicks, 0);
    Tap({540, 900});
    EXPECT_EQ(clicks, 1);

    // A tap also stops a list that other code moves.
    Tween(*view.content, k_anchoredPosition, {0, 2000}, 1);
    Frame();
    Frame();
    Tap({540, 900});
    Frame();
    EXPECT_EQ(clicks, 1);
    EXPECT_LT(Scrolled(), 1000);
}

TEST_F(ScrollTest, GivesWaySoftlyBeyondItsEnds)
{
    Drag({540, 1400}, {540, 1000}, 10);
    EXPECT_LT(Scrolled(), -100);
    EXPECT_GT(Scrolled(), -250);
    for (int i = 0; i < 30; ++i)
        Frame(); // the finger holds the list beyond its end
    EXPECT_LT(Scrolled(), -100);
    Up({540, 1000});
    WaitUntilStill();
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}

TEST_F(ScrollTest, PositionsAreFractions)
{
    view.SetNormalizedPosition(Axis::Vertical, 0.25F);
    EXPECT_EQ(Scrolled(), 1500);
    EXPECT_EQ(view.NormalizedPosition(), (Vector2{0, 0.25F}));
    told.clear();
    Frame();
    EXPECT_THAT(told, ElementsAre(0.25F));

    // Content that fits into the view is at its top, and can't be dragged.
    view.content->SetSizeDelta({0, 500});
    WaitUntilStill();
    EXPECT_EQ(view.NormalizedPosition().y, 1);
    EXPECT_NEAR(Scrolled(), 0, 0.01);
    Drag({540, 700}, {540, 1000}, 5);
    Up({540, 1000});
    WaitUntilStill();
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}

TEST_F(ScrollTest, TheNewestFingerHoldsTheList)
{
    Drag({540, 700}, {540, 800}, 5);
    Down({300, 700}, 1);
    Move({300, 720}, 1);
    const float scrolled = Scrolled();
    Move({540, 1200}); // the first finger no longer moves the list
    EXPECT_EQ(Scrolled(), scrolled);
    Move({300, 820}, 1);
    EXPECT_NEAR(Scrolled(), scrolled + 100, 0.01);
    Up({300, 820}, 1);
    Move({540, 1210}); // the first finger takes over without a jump
    Move({540, 1260});
    EXPECT_NEAR(Scrolled(), scrolled + 150, 0.01);
}

TEST_F(ScrollTest, TheWheelAlsoScrollsListsThatLieOnTheirSide)
{
    const auto scrollDown = [this] {
        pointers.Handle({.kind = InputEvent::Kind::Scrolled, .position = {540, 700}, .scroll = {0, -1}});
        return view.content->AnchoredPosition();
    };
    EXPECT_GT(scrollDown().y, 0);

    view.isVertical = false;
    view.isHorizontal = true;
    view.content->SetSizeDelta({3000, 0});
    Frame();
    EXPECT_LT(scrollDown().x, 0);
}

TEST_F(ScrollTest, AListMayBeEmptiedOrDestroyedWhileItScrolls)
{
    for (int i = 0; i < 20; ++i)
        AddArea("Row", {0, 100.0F * static_cast<float>(i)}, {1000, 100}, view.content.Get()).Add<Button>();
    Drag({540, 700}, {540, 1000}, 5);
    Up({540, 1000});
    Frame();
    while (!view.content->Children().empty())
        Destroy(*view.content->Children()[0]);
    view.content->SetSizeDelta({0, 0});
    WaitUntilStill();
    EXPECT_NEAR(Scrolled(), 0, 0.01);

    view.content->SetSizeDelta({0, 3000});
    Drag({540, 700}, {540, 1000}, 5);
    view.onValueChanged.Add([this](Vector2) { Destroy(view); });
    Frame();
    Move({540, 1100});
    Up({540, 1100});
    Frame();
    EXPECT_EQ(canvas.Children().size(), 0U);

    // Destroying only the content is safe, too.
    auto& other = AddScrollView(canvas, Centre(1000, 1000), Axis::Horizontal);
    other.content->SetSizeDelta({3000, 0});
    Drag({700, 700}, {300, 700}, 5);
    Destroy(other.content);
    Move({200, 700});
    Frame();
    Up({200, 700});
    Frame();
}

TEST_F(ScrollTest, ItsBarShowsHowMuchThereIs)
{
    SceneObject& track = canvas.AddChild("Track");
    auto& bar = track.Add<ScrollBar>();
    bar.handle = track.AddChild("Handle");
    bar.SetAxis(Axis::Vertical);
    view.verticalBar = bar;
    view.SetNormalizedPosition(Axis::Vertical, 0.5F);
    Frame();
    EXPECT_NEAR(bar.handle->AnchorMin().y, 1 / 3.0, 1e-5);
    EXPECT_NEAR(bar.handle->AnchorMax().y, 2 / 3.0, 1e-5);
}

} // namespace
} // namespace Platform
