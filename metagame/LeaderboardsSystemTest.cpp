#include "framework/screens/LeaderboardsModel.h"
#include "metagame/LeaderboardsSystemNodeGroup.h"
#include "metagame/TestGame.h"

#include <gtest/gtest.h>

using namespace ZUB;

namespace
{

class LeaderboardsSystemTest : public testing::Test
{
protected:
    LeaderboardsSystemTest() { Open(); }
    ~LeaderboardsSystemTest() override { ranking->Dispose(); }

    void Open()
    {
        if (ranking)
            ranking->Dispose();
        ranking.emplace(game.graph.graph, Propagator::PriorityInterval(10'000, 20'000), model, game.client);
    }
    int Position() const { return ranking->LocalPlayerPosition()->GetSilently(); }
    LeaderboardPlayerInfo Own() const { return ranking->PlayerInfos()->GetSilently(game.client.PlayerId()); }

    TestGame game;
    LeaderboardsModel model{game.graph.graph, {9'000, 9'100}};
    std::optional<LeaderboardsSystemNodeGroup> ranking;
};

} // namespace

TEST_F(LeaderboardsSystemTest, ANewPlayerStandsBehindAllRivals)
{
    EXPECT_EQ(Position(), -1);
    game.Pass(0.1);
    EXPECT_EQ(Position(), 41);
    EXPECT_EQ(game.spy.All<GetLeaderboardRequest>().size(), 1);
    EXPECT_EQ(Own().position, 41);
    EXPECT_EQ(Own().filteredDisplayName, "Player");

    const auto players = ranking->Players()->GetSilently();
    ASSERT_EQ(players->size(), 20);
    EXPECT_EQ(std::ranges::count(players, game.client.PlayerId()), 0);
    int trophies = std::numeric_limits<int>::max();
    for (int i = 0; i < 20; ++i)
    {
        const auto info = ranking->PlayerInfos()->GetSilently((*players)[i]);
        EXPECT_EQ(info.position, i + 1);
        EXPECT_LE(info.trophies, trophies);
        EXPECT_NE(info.displayName, "");
        EXPECT_NE(info.readyPlayerMeUrl, "");
        trophies = info.trophies;
    }
}

TEST_F(LeaderboardsSystemTest, WhoeverIsAmongTheBestNeedsNoSecondRequest)
{
    for (int i = 0; i < 200; ++i)
        game.Await(game.api->BattleFinished(BattleResult::ResultTypes::Victory, 0, 0));
    game.spy.requests.clear();
    Open();
    game.Pass(0.1);
    EXPECT_EQ(Position(), 1);
    EXPECT_EQ(Own().trophies, 200 * 32);
    EXPECT_EQ(game.spy.requests.size(), 1);
}

TEST_F(LeaderboardsSystemTest, WithoutAnAnswerThereIsNoPosition)
{
    game.Pass(0.1);
    game.connection.Refuse({BackendErrorCode::NoConnection, "offline"});
    Open();
    game.Pass(0.1);
    EXPECT_EQ(Position(), -1);
    EXPECT_EQ(ranking->PlayerInfos()->GetSilently()->size(), 0);
}
