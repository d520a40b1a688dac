#include "views/main/cardinfo/CardReveal.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// The first level-up takes ten copies and the second one twenty. There is no third.
const ProgressionData k_progression{
    .cardProgression = {{Rarity::Common, {.levelOffset = 1, .levelUpInfos = {{10, 50, 5}, {20, 100, 10}}}}}};

CardInfoFrame At(float seconds, int initialLevel = 0)
{
    return FrameOfReveal(seconds, initialLevel, 1, &k_progression, Rarity::Common);
}

TEST(CardReveal, TurnsWhiteThenLandsThenCounts)
{
    struct Case
    {
        float seconds;
        int level;
        int copies;
        int needed;
        float brightness;
        bool hasLanded;
        float progress;
    };
    for (const Case& expected : std::initializer_list<Case>{
             {0, 1, 10, 10, 0, false, 0},
             {0.55F, 1, 4, 10, 0.55F, false, 0},
             {0.999F, 1, 0, 10, 0.999F, false, 0},
             {1, 2, 0, 20, 0, true, 0},
             {2.75F, 2, 0, 20, 0, true, 0.5F},
             {3.5F, 2, 0, 20, 0, true, 1},
             {600, 2, 0, 20, 0, true, 1},
         })
    {
        SCOPED_TRACE(expected.seconds);
        const CardInfoFrame frame = At(expected.seconds);
        EXPECT_EQ(frame.displayLevel, expected.level);
        EXPECT_EQ(frame.availableAmount, expected.copies);
        EXPECT_EQ(frame.amountNeededForUpgrade, expected.needed);
        EXPECT_FLOAT_EQ(frame.brightness, expected.brightness);
        EXPECT_EQ(frame.activateParticles, expected.hasLanded);
        EXPECT_FLOAT_EQ(frame.progress, expected.progress);
        EXPECT_FALSE(frame.showButtons);
    }
    EXPECT_EQ(At(2, 1).amountNeededForUpgrade, 0) << "that was the last level";
}

TEST(CardReveal, WaitsForTheAnswerAndCanBeSkipped)
{
    using enum IObservableCardUpgradeModel::State;
    EXPECT_EQ(RevealTime(WaitingForUpgradeResponse, 2), 0);
    EXPECT_EQ(RevealTime(Upgrading, 2), 2);
    EXPECT_GT(RevealTime(Finished, 0), k_revealEnd);
}

TEST(CardReveal, ACardAtItsLastLevelHasAFullBar)
{
    EXPECT_EQ(FrameAtRest({.level = 2, .levelOffset = 1}).amountBarFillProportion, 1);
    const CardInfoFrame frame = FrameAtRest({.level = 3, .levelOffset = 1, .availableAmount = 7, .amountNeeded = 10});
    EXPECT_EQ(frame.displayLevel, 4);
    EXPECT_FLOAT_EQ(frame.amountBarFillProportion, 0.7F);
    EXPECT_TRUE(frame.showButtons);
}

} // namespace
} // namespace ZUB
