#include "platform/text/Text.h"
#include "platform/tween/Sequence.h"
#include "platform/ui/TestInput.h"
#include "views/widgets/ArrowController.h"
#include "views/widgets/CameraDraggerElement.h"
#include "views/widgets/LoadingElement.h"
#include "views/widgets/MouseCursor.h"
#include "views/widgets/RepeatButton.h"
#include "views/widgets/SimpleMessageUIView.h"
#include "views/widgets/TextNumberProvider.h"
#include "views/widgets/Touchable.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using testing::ElementsAre;
using testing::FloatEq;

struct InputWidgetsTest : TestInput
{
    void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            Frame();
    }
};

TEST_F(InputWidgetsTest, AHeldButtonRepeats)
{
    auto& button = AddArea("Button", {0, 0}, {100, 100}).Add<RepeatButton>();
    int holds = 0;
    int clicks = 0;
    button.onHold.Add([&] { ++holds; });
    button.onClick.Add([&] { ++clicks; });
    Down({50, 50});
    Frames(24);
    Up({50, 50});
    Frames(60);
    EXPECT_EQ(holds, 0);
    EXPECT_EQ(clicks, 1);

    Down({50, 50});
    Frames(45); // 0.75 seconds
    EXPECT_EQ(holds, 3);
    button.Object().SetActive(false);
    button.Object().SetActive(true);
    Frames(60);
    EXPECT_EQ(holds, 3);
    Up({50, 50});

    button.SetInteractive(false);
    Down({50, 50});
    Frames(60);
    EXPECT_EQ(holds, 3);
}

TEST_F(InputWidgetsTest, ADraggerTellsClicksFromDrags)
{
    SceneObject& surface = canvas.AddChild("Surface", Fill());
    surface.Add<Touchable>();
    auto& dragger = surface.Add<CameraDraggerElement>();
    int clicks = 0;
    Vector2 dragged;
    dragger.onClick.Add([&] { ++clicks; });
    dragger.onDrag.Add([&](Vector2 movement) { dragged = dragged + movement; });
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
    Down({0, 0});
    Move({540, 0});
    Move({1080, 1080});
    Up({1080, 1080});
    EXPECT_EQ(clicks, 1);
    EXPECT_FLOAT_EQ(dragged.x, 432);
    EXPECT_FLOAT_EQ(dragged.y, -432);
}

TEST_F(InputWidgetsTest, DotsLightUpInTurn)
{
    auto& loading = canvas.AddChild("Loading").Add<LoadingElement>();
    loading.SetTime(1); // mustn't fail without dots
    for (int i = 0; i < 4; ++i)
    {
        auto& dot = canvas.AddChild("Dot").Add<Image>();
        loading.images.emplace_back(dot);
        loading.imagesSkewAndGradient.emplace_back(dot.Object().Add<SkewAndGradient>());
    }
    loading.SetTime(0);
    std::vector<float> alphas;
    for (const auto& dot : loading.images)
        alphas.push_back(dot->GetColor().a);
    EXPECT_THAT(alphas, ElementsAre(FloatEq(0.3F), FloatEq(0.475F), FloatEq(0.65F), FloatEq(0.825F)));
    EXPECT_FLOAT_EQ(loading.imagesSkewAndGradient[3]->GradientColor().a, 0.825F);
}

TEST_F(InputWidgetsTest, AnArrowReachesForItsTarget)
{
    SceneObject& object = canvas.AddChild("Arrow", Centre(0, 0));
    auto& controller = object.Add<ArrowController>();
    SceneObject& target = object.AddChild("Target", Centre(0, 0).Up(100));
    controller.arrow = object.AddChild("Head", Centre(10, 10));
    controller.trail = object.AddChild("Trail", Centre(10, 10));
    controller.target = target;
    Frame();
    EXPECT_NEAR(controller.arrow->WorldRotation().ToDegrees().z, -90, 0.01);
    EXPECT_FLOAT_EQ(controller.trail->Size().x, 68);
    target.SetAnchoredPosition({20, 0});
    Frame();
    EXPECT_EQ(controller.trail->Size().x, 0);
}

TEST_F(InputWidgetsTest, MessagesPlayTheirAnimations)
{
    SceneObject& object = canvas.AddChild("Banner");
    auto& view = object.Add<SimpleMessageUIView>();
    std::string shown;
    for (const std::string name : {"Fight", "KO"})
        view.animations.emplace(name, Sequence(object)).first->second.Append([&shown, name] { shown += name; });
    view.ShowMessage("Fight");
    Frames(2);
    view.ShowMessage("Fight");
    view.ShowMessage("KO", 0.5F);
    view.ShowMessage("Nothing");
    Frames(2);
    EXPECT_EQ(shown, "FightFight");
    Frames(40);
    EXPECT_EQ(shown, "FightFightKO");
}

TEST_F(InputWidgetsTest, ASequenceCountsATextUp)
{
    SceneObject& object = canvas.AddChild("Score");
    auto& text = object.Add<Text>();
    auto& provider = object.Add<TextNumberProvider>();
    Sequence count(object);
    count.Append(Tween(provider, k_numberFactor, 1, 1).Easing(Ease::Linear));
    provider.baseValue = 250; // the total is known only now
    count.SetTime(0.5F);
    EXPECT_EQ(text.GetText(), "125");
    count.SetTime(1);
    EXPECT_EQ(text.GetText(), "250");
}

TEST_F(InputWidgetsTest, APressSpreads)
{
    auto& cursor = canvas.AddChild("Cursor").Add<MouseCursor>();
    cursor.touchCircle = canvas.AddChild("Circle");
    cursor.touchCircleTemplate = {"Ripple", [](SceneObject& root) -> Graphic& {
                                      auto& image = root.Add<Image>();
                                      image.SetTakesTouches(false);
                                      return image;
                                  }};
    Frame();
    EXPECT_EQ(canvas.FindBelow("Ripple"), nullptr);
    Down({300, 400});
    Frames(3);
    SceneObject* const ripple = canvas.FindBelow("Ripple");
    ASSERT_NE(ripple, nullptr);
    EXPECT_EQ(ripple->WorldPosition(), (Vector3{300, 400, 0}));
    EXPECT_GT(ripple->Size().x, 40);
    Frames(40);
    EXPECT_EQ(canvas.FindBelow("Ripple"), nullptr) << "one a press";
    Up({300, 400});
}

} // namespace
} // namespace ZUB
