#include "views/main/social/Leaderboard.h"

#include "framework/screens/Screens.h"
#include "metagame/ILeaderboardsSystem.h"
#include "platform/ui/ScrollView.h"
#include "views/main/social/TestMenu.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(Leaderboard, PinsOnesOwnRowWhileItIsOutOfSight)
{
    const int atFirst = LastVisibleRow(1000, 0);
    EXPECT_FALSE(ShowsPinnedRow(8, 20, atFirst));
    EXPECT_TRUE(ShowsPinnedRow(9, 20, atFirst));
    EXPECT_FALSE(ShowsPinnedRow(9, 20, LastVisibleRow(1000, 120)));
    EXPECT_TRUE(ShowsPinnedRow(41, 20, 20)) << "not in the list";
    EXPECT_TRUE(ShowsPinnedRow(-1, 20, 20)) << "not known yet";
}

struct Ranking final : Propagator::ModelBase, IObservableLeaderboardsSystem
{
    using ModelBase::ModelBase;
    const SharedValue<int>& LocalPlayerPosition() const override { return position.Value(); }
    const SharedValue<Platform::SharedList<std::string>>& Players() const override { return players.Value(); }
    const SharedPlayerInfos& PlayerInfos() const override { return infos.ValueMap(); }

    Field<int> position{*this, -1};
    Field<Platform::SharedList<std::string>> players{*this};
    MapField<std::string, LeaderboardPlayerInfo> infos{*this};
};

struct RankingsScreenTest : TestMenu
{
    ~RankingsScreenTest() override
    {
        End();
        ranking.Dispose();
    }
    Ranking ranking{graph, PriorityBands::rootModels};
};

TEST_F(RankingsScreenTest, OnesOwnRowIsPinnedBeforeAnybodyScrolls)
{
    ranking.players.Set(Platform::MakeSharedList(std::vector<std::string>(20, "Somebody")));
    Present({Keys<LeaderboardScreen>(), ViewTransition::Horizontal, Show<k_leaderboard>});
    Push<LeaderboardScreen>([&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(ranking)).As<IObservableLeaderboardsSystem>();
    });
    Pass(1);
    const auto& screen = *parent.FindBelow<LeaderboardPresenter>();
    EXPECT_TRUE(screen.localPlayerSlot->IsActive()) << "while nobody knows the rank";
    EXPECT_EQ(screen.scrollView->content->Children().size(), 20);

    const int last = LastVisibleRow(screen.scrollView->viewport->Size().y, 0);
    ranking.position.Set(last);
    Pass(0.1);
    EXPECT_FALSE(screen.localPlayerSlot->IsActive());
    ranking.position.Set(last + 1);
    Pass(0.1);
    EXPECT_TRUE(screen.localPlayerSlot->IsActive());
}

} // namespace
} // namespace ZUB
