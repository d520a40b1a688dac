// Two clients, each with its own player, that share a backend and a chat.
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/Screens.h"
#include "metagame/FriendsSystemNodeGroup.h"
#include "metagame/OnlineStatusProvider.h"
#include "metagame/TestGame.h"
#include "services/local/LocalChat.h"

#include <gtest/gtest.h>

using namespace ZUB;

namespace
{

constexpr int k_offline = 0;
constexpr int k_online = 2;
constexpr int k_playing = 6;
constexpr int k_challenging = 7;

struct Game
{
    Game(TestGame& house, IChatService& chat, const std::string& device)
        : house(house), screenScope(Platform::Scope::Create("Screens", [](Platform::ScopeBuilder&) {}))
    {
        house.Await(client.Call(LoginWithCustomIDRequest{device}));
        friends.emplace(
            house.graph.graph, Propagator::PriorityInterval(10'000, 20'000), house.frames, model, screens,
            statusProvider, client, chat);
    }
    ~Game() { friends->Dispose(); }

    const std::string& Id() const { return client.PlayerId(); }
    int StatusOf(const Game& other) const { return friends->GetFriendStatus(other.Id()).status; }
    bool IsChallenged() const { return friends->HasChallengePending()->GetSilently(); }
    void Add(const Game& other)
    {
        house.Await(client.Call(AddFriendRequest{other.Id()}));
        model.SetDirty();
    }

    TestGame& house;
    BackendClient client{house.connection, house.frames};
    FriendsSystemModel model{house.graph.graph, {9'000, 9'100}};
    ScreenStackModel screens{house.graph.graph, {9'000, 9'100}};
    std::shared_ptr<Platform::Scope> screenScope;
    OnlineStatusProvider statusProvider;
    std::optional<FriendsSystemNodeGroup> friends;
};

class FriendsSystemTest : public testing::Test
{
protected:
    TestGame house;
    LocalChat chat{house.folder.File("chat"), house.tokens};
    Game anna{house, chat, "a"};
    Game bela{house, chat, "b"};
};

} // namespace

TEST_F(FriendsSystemTest, AChallengeReachesWhoeverHasJustBecomeAFriend)
{
    house.Pass(0.5);
    anna.Add(bela);
    anna.friends->ChallengeFriend(bela.Id());
    house.Pass(0.3);
    EXPECT_EQ(bela.StatusOf(anna), k_challenging);
    EXPECT_TRUE(bela.IsChallenged());
    EXPECT_EQ(bela.friends->FriendInfos()->GetSilently(anna.Id()).displayName, "Player");

    const auto battle = anna.screens.PushScreen(Platform::TypeId::Of<BattleScreen>(), anna.screenScope);
    const auto dialog = anna.screens.PushScreen(Platform::TypeId::Of<OptionsDialogScreen>(), anna.screenScope);
    house.Pass(0.5);
    EXPECT_EQ(bela.StatusOf(anna), k_challenging) << "it outlives what she does";

    anna.friends->CancelChallenge(bela.Id());
    house.Pass(0.3);
    EXPECT_EQ(bela.StatusOf(anna), k_online);
    EXPECT_FALSE(bela.IsChallenged());

    anna.friends->ChallengeFriend(bela.Id());
    house.Pass(0.3);
    anna.friends->Dispose();
    house.Pass(0.3);
    EXPECT_EQ(bela.StatusOf(anna), k_offline) << "but not that she goes";
    EXPECT_FALSE(bela.IsChallenged());
}

TEST_F(FriendsSystemTest, FriendsAreSeenAsLongAsThereIsAChat)
{
    anna.Add(bela);
    bela.model.SetDirty();
    house.Pass(0.5);
    EXPECT_EQ(anna.StatusOf(bela), k_online);
    house.connection.Refuse({BackendErrorCode::NoConnection, "offline"}, 4);
    anna.model.SetPlayFabDirty(); // leaves the chat; reloading the list and rejoining the chat both fail
    house.Pass(0.5);
    EXPECT_EQ(anna.StatusOf(bela), k_offline);
    house.Pass(8);
    EXPECT_EQ(anna.StatusOf(bela), k_online) << "soon after there is a connection again";
}

TEST_F(FriendsSystemTest, WhoeverFightsIsPlaying)
{
    anna.Add(bela);
    bela.model.SetDirty();
    house.Pass(0.5);
    EXPECT_EQ(bela.StatusOf(anna), k_online);
    auto battle = anna.screens.PushScreen(Platform::TypeId::Of<BattleScreen>(), anna.screenScope);
    const auto dialog = anna.screens.PushScreen(Platform::TypeId::Of<OptionsDialogScreen>(), anna.screenScope);
    house.Pass(0.3);
    EXPECT_EQ(bela.StatusOf(anna), k_playing);
    battle.Dispose();
    house.Pass(0.3);
    EXPECT_EQ(bela.StatusOf(anna), k_online);
}

TEST_F(FriendsSystemTest, MessagesOfEveryKindReachThoseWhoListen)
{
    anna.Add(bela);
    house.Pass(0.5);
    std::vector<std::pair<std::string, FriendMessage>> heard;
    auto subscription = bela.friends->SubscribeToFriendMessage(
        [&](const std::string& sender, const FriendMessage& message) { heard.emplace_back(sender, message); });

    bela.friends->AcceptChallenge(anna.Id());
    EXPECT_EQ(bela.StatusOf(anna), k_online) << "at once";
    anna.friends->AcceptChallenge(bela.Id());
    anna.friends->SendFriendMessage(bela.Id(), FriendlyServerAddress{"127.0.0.1", 9000});
    house.Pass(0.3);
    EXPECT_EQ(
        heard, (std::vector<std::pair<std::string, FriendMessage>>{
                   {anna.Id(), "AcceptChallenge"}, {anna.Id(), FriendlyServerAddress{"127.0.0.1", 9000}}}));

    subscription.Dispose();
    anna.friends->SendFriendMessage(bela.Id(), "unheard");
    house.Pass(0.3);
    EXPECT_EQ(heard.size(), 2);
}

TEST_F(FriendsSystemTest, StrangersAreNotHeard)
{
    house.Pass(0.5);
    int heard = 0;
    const auto subscription = bela.friends->SubscribeToFriendMessage([&](const auto&, const auto&) { ++heard; });
    anna.friends->ChallengeFriend(bela.Id());
    house.Pass(0.5);
    EXPECT_EQ(heard, 0);
    EXPECT_FALSE(bela.IsChallenged());
}

TEST_F(FriendsSystemTest, AFriendshipEndsForBoth)
{
    anna.Add(bela);
    bela.model.SetDirty();
    house.Pass(0.5);
    EXPECT_TRUE(std::ranges::equal(bela.friends->Friends()->GetSilently(), std::vector{anna.Id()}));
    house.Await(bela.client.Call(RemoveFriendRequest{anna.Id()}));
    anna.model.SetDirty();
    bela.model.SetDirty();
    house.Pass(0.5);
    for (const Game* game : {&anna, &bela})
    {
        EXPECT_EQ(game->friends->Friends()->GetSilently()->size(), 0);
        EXPECT_EQ(game->friends->FriendStatuses()->GetSilently()->size(), 0);
    }
}

TEST_F(FriendsSystemTest, AListThatCantBeLoadedIsEmpty)
{
    anna.Add(bela);
    house.Pass(0.5);
    house.connection.Refuse({BackendErrorCode::NoConnection, "offline"});
    anna.model.SetDirty();
    house.Pass(0.5);
    EXPECT_EQ(anna.friends->Friends()->GetSilently()->size(), 0);
    anna.model.SetDirty();
    house.Pass(0.5);
    EXPECT_EQ(anna.friends->Friends()->GetSilently()->size(), 1);
}
