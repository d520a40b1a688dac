#include "app/TestFriends.h"
#include "framework/screens/FriendChallenges.h"

namespace ZUB
{
namespace
{

struct TwoGamesTest : testing::Test, TestFriends
{};

TEST_F(TwoGamesTest, FriendsSeeAndChallengeEachOther)
{
    const auto annasFriends = Find<IFriendsSystemNodeGroup>(Anna());
    Publish(Anna(), ChallengeFriendMessage{belasId});
    EXPECT_EQ(Screen(Anna()), "ChallengeAndWaitForAcceptScreen");
    EXPECT_EQ(Find<IFriendsSystemNodeGroup>(Bela())->GetFriendStatus(annasId).status, 7);
    EXPECT_TRUE(Find<IObservableChallengePending>(Bela())->HasChallengePending()->GetSilently());

    Publish(Anna(), CancelMessage());
    EXPECT_EQ(Screen(Anna()), "FriendsListScreen");
    EXPECT_FALSE(Find<IObservableChallengePending>(Bela())->HasChallengePending()->GetSilently());

    belasGame.reset();
    annasApp.Pass(5);
    EXPECT_EQ(annasFriends->GetFriendStatus(belasId).status, 0);
}

TEST_F(TwoGamesTest, WithoutAServerAnAcceptedChallengeLeadsBothBack)
{
    Publish(Anna(), ChallengeFriendMessage{belasId});
    Publish(Bela(), AcceptChallengeMessage{annasId});
    annasApp.Pass(2);
    EXPECT_EQ(Screen(Anna()), "FriendsListScreen");
    EXPECT_EQ(Toast(Anna()), "messages.no-game-server");
    EXPECT_EQ(Screen(Bela()), "FriendsListScreen");
    EXPECT_EQ(Toast(Bela()), "messages.challenge-cancelled");
}

TEST_F(TwoGamesTest, WhenBothChallengeEachOtherOneAccepts)
{
    Anna().Root().Resolve<IMessageBusPublisher>()->Publish(ChallengeFriendMessage{belasId});
    Publish(Bela(), ChallengeFriendMessage{annasId});
    annasApp.Pass(1);
    // There is no server, so both are back already, and neither challenge is open any more.
    for (Game* game : {&Anna(), &Bela()})
    {
        EXPECT_EQ(Screen(*game), "FriendsListScreen");
        EXPECT_FALSE(Find<IObservableChallengePending>(*game)->HasChallengePending()->GetSilently());
    }
}

} // namespace
} // namespace ZUB
