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

TEST_F(TwoGamesTest, EachSeesTheOthersAddingAndRemovingAtTheNextVisit)
{
    const auto countFriends = [this](Game& game) {
        Publish(game, BackMessage());
        Publish(game, OpenFriendsListMessage());
        return Find<IObservableFriendsSystem>(game)->Friends()->GetSilently()->size();
    };
    Publish(Anna(), RemoveFriendMessage{belasId});
    EXPECT_EQ(Screen(Anna()), "OptionsDialogScreen") << "she is asked first";
    Publish(Anna(), RejectMessage());
    EXPECT_EQ(countFriends(Bela()), 1);

    Publish(Anna(), RemoveFriendMessage{belasId});
    Publish(Anna(), AcceptMessage());
    EXPECT_EQ(Screen(Anna()), "FriendsListScreen");
    EXPECT_EQ(countFriends(Anna()), 0);
    EXPECT_EQ(countFriends(Bela()), 0);

    Publish(Bela(), AddFriendMessage{annasId});
    EXPECT_EQ(countFriends(Anna()), 1);
    EXPECT_EQ(Find<IFriendsSystemNodeGroup>(Anna())->GetFriendStatus(belasId).status, 2);
}

TEST_F(TwoGamesTest, WhoeverIsRemovedWaitsForNoAnswer)
{
    const auto removeAnna = [this] {
        Publish(Bela(), RemoveFriendMessage{annasId});
        Publish(Bela(), AcceptMessage());
    };
    const auto expectRefusal = [this] {
        annasApp.Pass(1.5);
        EXPECT_EQ(Screen(Anna()), "FriendsListScreen");
        EXPECT_EQ(Toast(Anna()), "messages.no-longer-friends");
        EXPECT_EQ(Find<IObservableFriendsSystem>(Anna())->Friends()->GetSilently()->size(), 0);
        EXPECT_FALSE(Find<IObservableChallengePending>(Bela())->HasChallengePending()->GetSilently());
    };
    Publish(Anna(), ChallengeFriendMessage{belasId});
    removeAnna();
    expectRefusal();

    Publish(Bela(), AddFriendMessage{annasId});
    Publish(Anna(), BackMessage());
    Publish(Anna(), OpenFriendsListMessage());
    removeAnna();
    Publish(Anna(), ChallengeFriendMessage{belasId}); // whom her list still shows
    expectRefusal();

    Publish(Bela(), AddFriendMessage{annasId});
    Publish(Anna(), BackMessage());
    Publish(Anna(), OpenFriendsListMessage());
    Publish(Anna(), ChallengeFriendMessage{belasId});
    belasGame.reset();
    annasApp.Pass(1.5);
    EXPECT_EQ(Toast(Anna()), "messages.friend-not-there");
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
