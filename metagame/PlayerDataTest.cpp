#include "metagame/PlayerData.h"

#include "platform/frame/FrameLoop.h"
#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

using namespace ZUB;
using namespace std::chrono;

namespace
{

class PlayerDataTest : public testing::Test
{
protected:
    PlayerDataTest() { frames.SetUtcNow(now); }
    ~PlayerDataTest() override { player.Dispose(); }

    const DateTime now = sys_days(January / 1 / 2026) + 10h;
    Platform::FrameLoop frames;
    Propagator::TestGraph graph;
    PlayerData player{graph.graph, {1000, 9000}, frames};
};

} // namespace

TEST_F(PlayerDataTest, AMissingDateIsNowOrNever)
{
    player.UpdateAdsCooldown("2025-12-31T09:00:00Z", 2);
    EXPECT_EQ(player.LastWatchedAdTime()->GetSilently(), now - 25h);
    EXPECT_EQ(player.AdsWatchedInSamePeriod()->GetSilently(), 2);
    player.UpdateAdsCooldown(std::nullopt, 2);
    EXPECT_EQ(player.LastWatchedAdTime()->GetSilently(), now);
    EXPECT_EQ(player.AdsWatchedInSamePeriod()->GetSilently(), 0);

    player.UpdateDailyTrainingProgress(std::nullopt, 400);
    EXPECT_EQ(player.GetDailyTrainingFullRechargeTime(), now);
    EXPECT_EQ(player.GetDailyTrainingProgress(), 400);

    player.UpdateLastDailyGiftClaimTime("1/1/2026 8:00:00 AM");
    EXPECT_EQ(player.GetLastDailyGiftClaimTime(), now - 2h);
    player.UpdateLastDailyGiftClaimTime("not a date");
    EXPECT_EQ(player.GetLastDailyGiftClaimTime(), DateTime()) << "never";
}

TEST_F(PlayerDataTest, ScreensHearOfEveryDeckButOnlyOfOtherNumbers)
{
    graph.Pass();
    int decks = 0;
    int totals = 0;
    const auto onDeck = player.Deck()->Subscribe([&] { ++decks; });
    const auto onXP = player.XP()->Subscribe([&] { ++totals; });
    for (int i = 0; i < 2; ++i)
    {
        player.LoadBattlerLoadout("DefaultSet", {"AxeKick"});
        player.UpdateXP(5);
        graph.Pass();
    }
    EXPECT_EQ(decks, 2);
    EXPECT_EQ(totals, 1);
}
