#include "platform/tween/Sequence.h"

#include "platform/base/LogCapture.h"
#include "platform/tween/TestTweens.h"

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

struct SequenceTest : TestTweens
{
    float X() const { return object.AnchoredPosition().x; }
    TweenHandle MoveTo(float x, float seconds) { return Tween(object, k_anchoredX, x, seconds).Easing(Ease::Linear); }
};

// A coin flies out of a chest. Before that tween ends, another one moves the coin into the purse.
TEST_F(SequenceTest, LaterPartsOvertakeEarlierOnes)
{
    object.SetLocalScale(0);
    Sequence flight(object);
    flight.Append(MoveTo(10, 1));
    flight.Insert(0, Tween(object, k_scale, {1, 1, 1}, 0.2F));
    flight.Insert(0.8F, MoveTo(108, 0.5F).Then(Tell("landed")));
    EXPECT_FLOAT_EQ(flight.Duration(), 1.3F);
    Pass(0.1);
    EXPECT_EQ(object.LocalScale().x, 0); // a tween that belongs to a sequence doesn't run on its own

    flight.Play();
    Pass(0.1 + 0.9);
    EXPECT_NEAR(X(), 8 + 20, 1e-3);
    EXPECT_EQ(object.LocalScale().x, 1);
    Pass(0.3);
    EXPECT_THAT(Take(), IsEmpty());
    Pass(0.1);
    EXPECT_NEAR(X(), 108, 1e-3);
    EXPECT_THAT(Take(), ElementsAre("landed"));
    EXPECT_FALSE(flight.IsPlaying());
}

TEST_F(SequenceTest, CallsComeInOrderAndBeforeWhatBeginsAfterThem)
{
    Sequence hint(object);
    hint.Append(Tell("show")).Append([this] { object.SetAnchoredPosition({50, 0}); });
    hint.Append(MoveTo(60, 0.1F)).Wait(0.5F).Append(Tell("end"));
    hint.Play();
    Pass(0.1);
    EXPECT_THAT(Take(), ElementsAre("show"));
    EXPECT_EQ(X(), 50);
    Pass(0.1);
    const std::uint64_t revision = SceneObject::Revision();
    Pass(0.4);
    EXPECT_EQ(SceneObject::Revision(), revision); // a wait changes nothing
    EXPECT_THAT(Take(), IsEmpty());
    Pass(0.1);
    EXPECT_THAT(Take(), ElementsAre("end"));
}

TEST_F(SequenceTest, CanBeSetToAnyTimeAndPlayedAgain)
{
    Sequence toast(object);
    toast.Append(Tell("begin")).Append(MoveTo(10, 1)).Wait(1).Append(MoveTo(0, 1)).Append(Tell("end"));
    for (const auto& [time, x] : {std::pair{0.5F, 5.0F}, {2.5F, 5.0F}, {1.5F, 10.0F}, {99.0F, 0.0F}, {0.2F, 2.0F}})
    {
        toast.SetTime(time);
        EXPECT_NEAR(X(), x, 1e-3) << time;
    }
    EXPECT_THAT(Take(), IsEmpty()); // SetTime skips callbacks

    toast.Stop();
    EXPECT_NEAR(X(), 2, 1e-3);
    toast.Play();
    EXPECT_EQ(X(), 0); // the start value of the first run
    toast.SetTime(0.5F);
    Pass(0.1 + 0.2);
    EXPECT_NEAR(X(), 7, 1e-3);
    Pass(3);
    EXPECT_THAT(Take(), ElementsAre("end"));

    toast.Stop();
    toast.Play();
    toast.SetTime(4); // past the end, as if the toast had been shown long ago
    Pass(0.1);
    EXPECT_FALSE(toast.IsPlaying());
    EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(SequenceTest, HoldsOthersAndRepeats)
{
    Sequence tap(object);
    tap.Append(MoveTo(10, 0.1F)).Append(Tell("tap")).Append(MoveTo(0, 0.1F));
    Sequence hint(object);
    hint.Wait(0.2F).Append(std::move(tap)).Wait(0.1F).Repeat();
    hint.Play();
    Pass(0.1 + 0.3);
    EXPECT_NEAR(X(), 10, 1e-3);
    EXPECT_THAT(Take(), ElementsAre("tap"));
    Pass(0.5);
    EXPECT_NEAR(X(), 10, 1e-3);
    EXPECT_THAT(Take(), ElementsAre("tap"));
    Pass(5);
    EXPECT_EQ(Take().size(), 10U);
}

TEST_F(SequenceTest, SingleTweensAndSequencesOvertakeEachOther)
{
    Tween(object, k_anchoredX, -10, 1).Then(Tell("never: overtaken by the sequence"));
    Sequence sequence(object);
    sequence.Insert(0.2F, MoveTo(10, 0.4F).Then(Tell("never: overtaken by a tween"))).Append(Tell("end"));
    sequence.Play();
    Pass(0.5);
    EXPECT_NEAR(X(), 6, 5);
    EXPECT_GT(X(), 0);
    Tween(object, k_anchoredX, 100, 0.1F);
    Pass(0.2);
    EXPECT_EQ(X(), 100);
    Pass(1);
    EXPECT_EQ(X(), 100);
    EXPECT_THAT(Take(), ElementsAre("end"));
}

TEST_F(SequenceTest, AFailureHurtsNeitherItsOtherPartsNorOtherTweens)
{
    const Log::Capture log;
    Sequence sequence(object);
    sequence.Append(TweenNumber(object, 0, 1, 0.3F, [](float) { throw std::runtime_error("no ink"); }));
    sequence.Insert(0, MoveTo(10, 0.1F)).Append(Tell("end"));
    sequence.Play();
    Tween(object, k_anchoredY, 5, 0.1F);
    Pass(0.2);
    EXPECT_EQ(object.AnchoredPosition(), (Vector2{10, 5}));
    Pass(0.2);
    EXPECT_THAT(Take(), ElementsAre("end"));
    EXPECT_FALSE(log.entries.empty());
}

TEST_F(SequenceTest, EndsWithItselfAndWithItsOwner)
{
    SceneObject& owner = scenes.Active().AddObject("Owner");
    Sequence ofDead(owner);
    ofDead.Append(MoveTo(10, 0.1F)).Append(Tell("never"));
    ofDead.Play();
    Destroy(owner);

    Sequence replaced(object);
    replaced.Append([&, this] {
        replaced = Sequence(object); // from inside its own callback
        replaced.Append(Tell("the new one"));
        replaced.Play();
    });
    replaced.Wait(0.1F).Append(Tell("never"));
    replaced.Play();
    Pass(0.5);
    EXPECT_EQ(X(), 0);
    EXPECT_THAT(Take(), ElementsAre("the new one"));
}

} // namespace
} // namespace Platform
