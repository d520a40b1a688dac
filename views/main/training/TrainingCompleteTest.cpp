#include "views/main/training/TrainingComplete.h"

#include "platform/ui/Button.h"
#include "platform/ui/TestInput.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using State = TrainingCompletePresenter::State;

TEST(TrainingComplete, ShowsOneRewardAfterTheOther)
{
    struct Case
    {
        State state;
        float time;
        int shown; // number of visible rewards, out of three
    };
    for (const auto& [state, time, shown] : std::initializer_list<Case>{
             {State::WaitingForResponse, 9, 0},
             {State::Animating, -1, 0},
             {State::Animating, 1.99F, 0},
             {State::Animating, 2, 1},
             {State::Animating, 2.5F, 2},
             {State::Animating, 60, 3},
             {State::Done, 0, 3}})
    {
        int count = 0;
        for (int i = 0; i < 3; ++i)
            count += IsRewardShown(i, RevealTime(state, time, 3));
        EXPECT_EQ(count, shown) << time;
    }
    EXPECT_EQ(RevealSlotPosition(0, 1).x, 0);
    EXPECT_EQ(RevealSlotPosition(1, 4).x, 0) << "three in the first row";
    EXPECT_EQ(RevealSlotPosition(3, 4).x, RevealSlotPosition(0, 4).x) << "the last row begins at the left";
    EXPECT_EQ(RevealSlotPosition(0, 2).x, -RevealSlotPosition(1, 2).x);
}

using TrainingCompleteTest = Platform::TestInput;

TEST_F(TrainingCompleteTest, ATapInTheMiddleContinues)
{
    BuildTrainingComplete(canvas.AddChild("Screen", Platform::Fill()));
    bool isTapped = false;
    canvas.FindBelow<Platform::Button>()->onClick.Add([&] { isTapped = true; });
    Tap({540, 960});
    EXPECT_TRUE(isTapped);
}

} // namespace
} // namespace ZUB
