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

TEST_F(TwoGamesTest, EachSeesTheOthersAddingAndRemoving)
{
    const auto countFriends = [](Game& game) {
        return Find<IObservableFriendsSystem>(game)->Friends()->GetSilently()->size();
    };
    Publish(Anna(), RemoveFriendMessage{belasId});
    EXPECT_EQ(Screen(Anna()), "OptionsDialogScreen") << "she is asked first";
    Publish(Anna(), RejectMessage());
    EXPECT_EQ(countFriends(Anna()), 1);

    Publish(Anna(), RemoveFriendMessage{belasId});
    Publish(Anna(), AcceptMessage());
    EXPECT_EQ(Screen(Anna()), "FriendsListScreen");
    for (Game* game : {&Anna(), &Bela()})
        EXPECT_EQ(countFriends(*game), 0);

    Publish(Bela(), AddFriendMessage{annasId});
    for (Game* game : {&Anna(), &Bela()})
        EXPECT_EQ(countFriends(*game), 1);
    EXPECT_EQ(Find<IFriendsSystemNodeGroup>(Anna())->GetFriendStatus(belasId).status, 2);
    EXPECT_EQ(Find<IFriendsSystemNodeGroup>(Bela())->GetFriendStatus(annasId).status, 2);

    Publish(Bela(), AddFriendMessage{"somebody"});
    EXPECT_EQ(Toast(Bela()), "messages.no-such-player");
}

TEST_F(TwoGamesTest, NobodyWaitsForWhoCantBeReached)
{
    const auto challenge = [this] { Publish(Anna(), ChallengeFriendMessage{belasId}); };
    const auto expectRefusal = [this](const char* toast) {
        annasApp.Pass(1.5);
        EXPECT_EQ(Screen(Anna()), "FriendsListScreen");
        EXPECT_EQ(Toast(Anna()), toast);
    };
    challenge();
    Publish(Bela(), RemoveFriendMessage{annasId});
    Publish(Bela(), AcceptMessage());
    expectRefusal("messages.no-longer-friends");
    EXPECT_FALSE(Find<IObservableChallengePending>(Bela())->HasChallengePending()->GetSilently());
    challenge(); // as if the player tapped on the row while it is being removed
    expectRefusal("messages.no-longer-friends");

    Publish(Bela(), AddFriendMessage{annasId});
    challenge();
    EXPECT_EQ(Screen(Anna()), "ChallengeAndWaitForAcceptScreen");
    belasGame.reset();
    expectRefusal("messages.friend-not-there");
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
    // There is no game server, so both players are already back in their friends lists, and no challenge is open any
    // more.
    for (Game* game : {&Anna(), &Bela()})
    {
        EXPECT_EQ(Screen(*game), "FriendsListScreen");
        EXPECT_FALSE(Find<IObservableChallengePending>(*game)->HasChallengePending()->GetSilently());
    }
}

} // namespace
} // namespace ZUB
