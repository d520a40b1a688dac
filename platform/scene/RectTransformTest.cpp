#include "platform/scene/RectTransform.h"

#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/Screen.h"
#include "platform/scene/TestScene.h"

namespace Platform
{
namespace
{

void ExpectNear(Vector3 actual, Vector3 expected, float tolerance = 1e-3F)
{
    EXPECT_NEAR(actual.x, expected.x, tolerance);
    EXPECT_NEAR(actual.y, expected.y, tolerance);
    EXPECT_NEAR(actual.z, expected.z, tolerance);
}

void ExpectCorners(const SceneObject& object, Vector2 min, Vector2 max)
{
    ExpectNear(object.WorldCorners()[0], {min.x, min.y, 0});
    ExpectNear(object.WorldCorners()[2], {max.x, max.y, 0});
}

struct RectTransformTest : TestScene
{
    RectTransformTest() { SetScreen({.size = {1080, 1920}}); }

    // A canvas over the whole screen.
    SceneObject& ScreenObject(float scaleFactor = 1)
    {
        SceneObject& object = Object("Screen");
        auto& canvas = object.Add<Canvas>();
        canvas.SetFillsScreen(true);
        canvas.SetScaleFactor(scaleFactor);
        return object;
    }
};

TEST_F(RectTransformTest, AnchorsPlaceARectangleInItsParent)
{
    struct Case
    {
        const char* name;
        Place place;
        Vector2 min;
        Vector2 max;
    };
    Place oneScreenToTheRight = Fill();
    oneScreenToTheRight.anchorMin = {1, 0};
    oneScreenToTheRight.anchorMax = {2, 1};
    const Case cases[] = {
        {"fill", Fill(), {0, 0}, {1080, 1920}},
        {"one screen to the right", oneScreenToTheRight, {1080, 0}, {2160, 1920}},
        {"inset", Fill().Inset(10, 20), {10, 20}, {1070, 1900}},
        {"centre", Centre(100, 60).Up(50), {490, 980}, {590, 1040}},
        {"top", Top(96), {0, 1824}, {1080, 1920}},
        {"bottom", Bottom(140).Up(10), {0, 10}, {1080, 150}},
        {"corner", At({1, 0}, 80, 40), {1000, 0}, {1080, 40}},
    };
    SceneObject& screen = ScreenObject();
    for (const Case& tried : cases)
    {
        SCOPED_TRACE(tried.name);
        SceneObject& child = screen.AddChild("child");
        tried.place.Apply(child);
        ExpectCorners(child, tried.min, tried.max);
    }
}

TEST_F(RectTransformTest, ASlidingScreenKeepsItsSizeToTheLastBit)
{
    SceneObject& screen = ScreenObject().AddChild("screen");
    Fill().Apply(screen);
    for (float way = 0; way < 1; way += 0.0137F)
    {
        screen.SetAnchors({way, 0}, {way * 2 + (1 - way), 1}); // as a tween computes them, with rounding errors
        ASSERT_EQ(screen.Size(), (Vector2{1080, 1920})) << way;
    }
}

TEST_F(RectTransformTest, TheDifferentWaysToSayAPlaceAgree)
{
    SceneObject& parent = ScreenObject().AddChild("parent");
    Centre(400, 200).Apply(parent);
    parent.SetPivot({0, 1});
    SceneObject& child = parent.AddChild("child");
    child.SetAnchors({0.25F, 0}, {0.75F, 1});
    child.SetPivot({1, 0});

    child.SetOffsets({10, 20}, {-30, -40});
    EXPECT_EQ(child.Size(), Vector2(160, 140)); // 200 − 40, 200 − 60
    EXPECT_EQ(child.OffsetMin(), Vector2(10, 20));
    EXPECT_EQ(child.OffsetMax(), Vector2(-30, -40));
    ExpectNear(child.LocalPosition(), {270, -180, 0}); // lower right corner, from the parent's upper left one

    child.SetLocalPosition({100, -50, 7});
    ExpectNear(child.LocalPosition(), {100, -50, 7});
    EXPECT_EQ(child.AnchoredPosition(), Vector2(-200, 150));
    child.SetSize({50, 60});
    EXPECT_EQ(child.Size(), Vector2(50, 60));
    EXPECT_EQ(child.SizeDelta(), Vector2(-150, -140));
    EXPECT_EQ(child.AnchorMin(), Vector2(0.25F, 0));

    child.SetSizeDelta({0.1F, 0.1F});
    child.SetHeight(60); // must leave the width exactly as it is
    EXPECT_EQ(child.SizeDelta(), Vector2(0.1F, -140));
    child.SetWidth(50);

    parent.SetSize({800, 200}); // affects the child without a layout pass
    EXPECT_EQ(child.Size(), Vector2(250, 60));
}

TEST_F(RectTransformTest, TurnsAndScalesAroundThePivot)
{
    SceneObject& parent = ScreenObject().AddChild("parent");
    Centre(200, 100).Apply(parent);
    parent.SetLocalRotation(Quaternion::FromDegrees({0, 0, 90}));
    parent.SetLocalScale(2);
    SceneObject& child = parent.AddChild("child");
    At({1, 0.5F}, 10, 10).Apply(child);

    ExpectNear(child.WorldPosition(), {540, 960 + 200, 0});
    ExpectNear(child.WorldScale(), {2, 2, 2});
    ExpectNear(child.WorldRotation().ToDegrees(), {0, 0, 90});
    ExpectNear(child.ToLocal(child.ToWorld(Vector3{3, 4, 5})), {3, 4, 5});
    child.SetWorldPosition({540, 960, 0});
    ExpectNear(child.LocalPosition(), {});
}

TEST_F(RectTransformTest, AnglesComeBackAsTheyWereSet)
{
    for (const Vector3 degrees :
         {Vector3{0, 0, 0}, {0, 0, 135}, {0, 0, -170}, {30, 40, 50}, {-60, 170, -20}, {90, 30, 0}, {-90, -100, 0}})
        ExpectNear(Quaternion::FromDegrees(degrees).ToDegrees(), degrees, 0.1F);
}

TEST_F(RectTransformTest, MovingToAnotherPanelMovesNoPixel)
{
    SceneObject& first = ScreenObject(1.5F).AddChild("first");
    Centre(300, 300).Left(80).Apply(first);
    first.SetLocalScale(0.75F);
    SceneObject& other = ScreenObject(0.5F).AddChild("other");
    Bottom(700).Apply(other);
    other.SetLocalRotation(Quaternion::FromDegrees({0, 0, 20}));

    SceneObject& widget = first.AddChild("widget");
    Fill().Inset(7, 9).Apply(widget);
    const auto corners = widget.WorldCorners();
    for (SceneObject* parent : {&other, static_cast<SceneObject*>(nullptr), &first})
    {
        widget.SetParent(parent, Keep::Place);
        EXPECT_EQ(widget.Parent(), parent);
        for (int i = 0; i < 4; ++i)
            ExpectNear(widget.WorldCorners()[i], corners[i], 0.01F);
    }

    const Vector2 delta = widget.SizeDelta();
    widget.SetParent(&other, Keep::Values);
    EXPECT_EQ(widget.SizeDelta(), delta);
}

TEST_F(RectTransformTest, APanelScaledToNothingGivesNumbersAllTheSame)
{
    SceneObject& screen = ScreenObject();
    SceneObject& closed = screen.AddChild("closed");
    closed.SetLocalScale(0);
    SceneObject& widget = screen.AddChild("widget");
    Centre(10, 10).Apply(widget);

    widget.SetParent(&closed, Keep::Place);
    EXPECT_EQ(widget.LocalScale(), Vector3(1, 1, 1));
    EXPECT_EQ(widget.LocalPosition(), Vector3());
    EXPECT_EQ(closed.ToLocal({5, 5, 5}), Vector3());
}

TEST_F(RectTransformTest, ACanvasFollowsTheScreen)
{
    SceneObject& screen = ScreenObject(1.5F);
    EXPECT_EQ(screen.Size(), Vector2(720, 1280));
    SceneObject& corner = screen.AddChild("corner");
    At({1, 1}, 10, 10).Apply(corner);
    ExpectCorners(corner, {1065, 1905}, {1080, 1920});

    SetScreen({.size = {2400, 1080}, .orientation = Orientation::LandscapeLeft});
    ExpectCorners(corner, {2385, 1065}, {2400, 1080});
    screen.Find<Canvas>()->SetScaleFactor(1);
    ExpectCorners(corner, {2390, 1070}, {2400, 1080});
}

TEST_F(RectTransformTest, AWidgetThatLeavesItsCanvasKeepsThatScale)
{
    SceneObject& widget = ScreenObject(1.5F).AddChild("widget");
    auto& canvas = widget.Add<Canvas>();
    EXPECT_EQ(canvas.ScaleFactor(), 1.5F);
    EXPECT_FALSE(canvas.IsRoot());
    widget.SetParent(nullptr, Keep::Place);
    EXPECT_EQ(canvas.ScaleFactor(), 1.5F);
    EXPECT_TRUE(canvas.IsRoot());
}

} // namespace
} // namespace Platform
