#include "platform/base/LogCapture.h"
#include "platform/tween/TestTweens.h"

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

using TweenTest = TestTweens;

TEST_F(TweenTest, RunsFromTheValueAtItsStartAndCompletesAtItsEnd)
{
    object.SetAnchoredPosition({10, 5});
    Tween(object, k_anchoredX, 20, 0.4F).Easing(Ease::Linear).After(0.2F).Then(Tell("there"));
    object.SetAnchoredPosition({0, 5});
    Pass(0.3); // the delay ends here
    EXPECT_EQ(object.AnchoredPosition().x, 0);
    Pass(0.1);
    EXPECT_FLOAT_EQ(object.AnchoredPosition().x, 5);
    Pass(0.2);
    EXPECT_THAT(Take(), IsEmpty());
    Pass(0.1);
    EXPECT_EQ(object.AnchoredPosition(), (Vector2{20, 5}));
    EXPECT_THAT(Take(), ElementsAre("there"));
    Pass(1);
    EXPECT_THAT(Take(), IsEmpty());
}

// Screens wait for the end of their exit animation, even if it moves nothing.
TEST_F(TweenTest, TakesItsTimeForAValueThatIsReachedAndMarksNothing)
{
    Pass(0.1);
    const std::uint64_t revision = SceneObject::Revision();
    Tween(object, k_anchorMin, object.AnchorMin(), 0.3F).Then(Tell("left"));
    Pass(0.3);
    EXPECT_THAT(Take(), IsEmpty());
    Pass(0.1);
    EXPECT_THAT(Take(), ElementsAre("left"));
    EXPECT_EQ(SceneObject::Revision(), revision);
}

TEST_F(TweenTest, ZeroSecondsAreOverAtTheFirstUpdate)
{
    Tween(object, k_scale, Vector3{2, 2, 2}, 0).Then(Tell("there"));
    EXPECT_EQ(object.LocalScale().x, 1);
    Pass(0.1);
    EXPECT_EQ(object.LocalScale().x, 2);
    EXPECT_THAT(Take(), ElementsAre("there"));
}

// A screen that returns during its exit animation must not be destroyed by that animation's callback.
TEST_F(TweenTest, OvertakesWhenItStartsEvenInTheLastFrame)
{
    Tween(object, k_anchorMin, {-1, 0}, 0.3F).Then(Tell("gone"));
    Pass(0.2);
    Tween(object, k_anchorMin, {0, 0}, 0.3F).After(0.1F).Then(Tell("back"));
    Pass(0.1);
    EXPECT_LT(object.AnchorMin().x, -0.5F); // the second tween hasn't started yet
    Pass(0.1);                              // the first tween would end here
    EXPECT_THAT(Take(), IsEmpty());
    Pass(0.3);
    EXPECT_THAT(Take(), ElementsAre("back"));
    EXPECT_EQ(object.AnchorMin(), (Vector2{0, 0}));
}

TEST_F(TweenTest, OvertakesOnlyTheNumbersThatBothWrite)
{
    Tween(object, k_localPosition, {10, 10, 10}, 0.3F).Then(Tell("position"));
    const TweenHandle height = Tween(object, k_anchoredY, -5, 0.5F).After(0.1F);
    Tween(object, k_sizeDelta, {7, 7}, 0.4F).Then(Tell("size"));
    Pass(0.6);
    EXPECT_TRUE(height.IsRunning());
    EXPECT_THAT(Take(), ElementsAre("position", "size"));
    Pass(0.1);
    EXPECT_FALSE(height.IsRunning());
    EXPECT_EQ(object.LocalPosition(), (Vector3{10, -5, 10}));
}

TEST_F(TweenTest, LoopsBackAndForth)
{
    auto& group = object.Add<CanvasGroup>();
    group.SetAlpha(0.5F);
    Tween(group, k_alpha, 1, 1).Easing(Ease::Linear).Times(k_forever, Loop::PingPong);
    Tween(object, k_anchoredX, 10, 0.5F).Easing(Ease::Linear).Times(2, Loop::Restart).Then(Tell("twice"));
    Pass(0.1);
    for (const auto& [alpha, x] : {std::pair{0.75F, 0.0F}, {1.0F, 10.0F}, {0.75F, 10.0F}, {0.5F, 10.0F}})
    {
        Pass(0.5);
        EXPECT_NEAR(group.Alpha(), alpha, 1e-5);
        EXPECT_NEAR(object.AnchoredPosition().x, x, 1e-4);
    }
    EXPECT_THAT(Take(), ElementsAre("twice"));
}

TEST_F(TweenTest, TurnsSeveralTimesRound)
{
    Tween(object, k_rotation, {0, 0, 1080}, 1.2F).Easing(Ease::Linear);
    Pass(0.3); // after 0.2 of 1.2 seconds: a sixth of three turns
    EXPECT_NEAR(std::abs(object.LocalRotation().ToDegrees().z), 180, 0.01);
    Pass(1);
    EXPECT_NEAR(object.LocalRotation().ToDegrees().z, 0, 0.01);
}

TEST_F(TweenTest, StaysInThePlaceOfTheWorldWhileParentsMove)
{
    SceneObject& parent = scenes.Active().AddObject("Parent");
    object.SetParent(&parent, Keep::Place);
    Tween(object, k_worldPosition, {100, 0, 0}, 0.4F).Easing(Ease::Linear);
    Pass(0.2);
    parent.SetLocalPosition({1000, 0, 0});
    Pass(0.1);
    EXPECT_NEAR(object.WorldPosition().x, 50, 1e-3);
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget)
{
    const Ref<SceneObject> target = object;
    const TweenHandle tween = Tween(target, k_anchoredX, 1, 0.1F).Then(Tell("never"));
    TweenNumber(object, 0, 1, 0.1F, [this](float) { told.push_back("never"); });
    Destroy(target);
    Pass(0.5);
    EXPECT_FALSE(tween.IsRunning());
    EXPECT_FALSE(Tween(target, k_anchoredX, 1, 0).IsRunning());
    EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(TweenTest, CompletionsMayStopStartAndDestroy)
{
    SceneObject& other = scenes.Active().AddObject("Other");
    TweenHandle stopped;
    Tween(object, k_anchoredX, 1, 0.1F).Then([&, this] {
        told.push_back("first");
        stopped.Stop();
        Tween(other, k_anchoredY, 1, 0).Then(Tell("new"));
        Destroy(object);
    });
    Tween(object, k_scale, {0, 0, 0}, 0.1F).Then(Tell("never: its target is gone"));
    stopped = Tween(other, k_anchoredX, 1, 0.1F).Then(Tell("never: stopped"));
    Pass(0.2);
    EXPECT_THAT(Take(), ElementsAre("first"));
    Pass(0.1);
    EXPECT_THAT(Take(), ElementsAre("new"));
}

TEST_F(TweenTest, AFailureHurtsNoOtherTween)
{
    const Log::Capture log;
    TweenNumber(object, 0, 1, 0.1F, [](float) { throw std::runtime_error("no ink"); });
    Tween(object, k_anchoredX, 1, 0.1F).Then([] { throw std::runtime_error("no paper"); });
    Tween(object, k_anchoredY, 1, 0.1F).Then(Tell("there"));
    Pass(0.2);
    EXPECT_THAT(Take(), ElementsAre("there"));
    EXPECT_FALSE(log.entries.empty());
}

TEST_F(TweenTest, AllTweensOfATargetStop)
{
    auto& group = object.Add<CanvasGroup>();
    Tween(object, k_anchoredX, 10, 0.2F).Then(Tell("never"));
    Tween(object, k_scale, {0, 0, 0}, 1).After(0.5F);
    Tween(group, k_alpha, 0, 0.1F);
    Pass(0.1);
    EXPECT_TRUE(IsTweening(object));
    StopTweens(object);
    EXPECT_FALSE(IsTweening(object));
    EXPECT_TRUE(IsTweening(group));
    Pass(1);
    EXPECT_EQ(object.AnchoredPosition().x, 0);
    EXPECT_EQ(object.LocalScale().x, 1);
    EXPECT_EQ(group.Alpha(), 0);
    EXPECT_THAT(Take(), IsEmpty());
}

TEST(EaseTest, GoesFromNothingToAll)
{
    for (int i = 0; i <= static_cast<int>(Ease::InOutBack); ++i)
    {
        const auto ease = static_cast<Ease>(i);
        EXPECT_EQ(Eased(ease, 0), 0);
        EXPECT_EQ(Eased(ease, 1), 1);
        EXPECT_NEAR(Eased(ease, 1e-4F), 0, 1e-2); // no jump at either end
        EXPECT_NEAR(Eased(ease, 0.9999F), 1, 1e-2);
    }
    EXPECT_FLOAT_EQ(Eased(Ease::InQuad, 0.5F), 0.25F);
    EXPECT_FLOAT_EQ(Eased(Ease::OutCubic, 0.5F), 0.875F);
    EXPECT_FLOAT_EQ(Eased(Ease::InOutCubic, 0.25F), 0.0625F);

    const auto highest = [](float overshoot) {
        float value = 0;
        for (float time = 0; time < 1; time += 0.01F)
            value = std::max(value, Eased(Ease::OutBack, time, overshoot));
        return value;
    };
    EXPECT_NEAR(highest(k_defaultOvershoot), 1.1, 0.01);
    EXPECT_GT(highest(0.5F), 1);
    EXPECT_LT(highest(0.5F), 1.05F);
}

} // namespace
} // namespace Platform
