#include "app/settings/QualityConfig.h"
#include "app/TestApp.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/FriendsMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/FriendChallenges.h"
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/MessageModel.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IZUBApi.h"
#include "services/BackendClient.h"

#include <gtest/gtest.h>

using namespace ZUB;

namespace
{

// The other game shows nothing.
struct NoGraphics final : IGraphicsDevice
{
    int MemoryMegabytes() const override { return 0; }
    void SetSamples(int) override {}
    void SetRenderScale(float) override {}
    void SetShadows(const Shadows&) override {}
};

// Two friends with their lists open, on one machine.
struct TwoGamesTest : testing::Test
{
    TwoGamesTest()
    {
        anna.Open("a");
        bela.emplace(
            anna.frames, GameSettings{.dataFolder = anna.folder.File("game"), .device = "b", .isStepped = true},
            [&](Platform::ScopeBuilder& builder) {
                builder.RegisterInstance(std::ref(graphics)).As<IGraphicsDevice>();
            });
        anna.Pass(3);
        annasId = anna.game->Root().Resolve<BackendClient>()->PlayerId();
        belasId = bela->Root().Resolve<BackendClient>()->PlayerId();

        const auto added = anna.Find<IZUBAppApi>()->AddFriend(belasId);
        anna.Pass(0.1);
        EXPECT_TRUE(added.Result());
        for (Game* game : {&*anna.game, &*bela})
        {
            Find<IFriendsSystemNodeGroup>(*game); // nobody looks at it otherwise, where nothing is shown
            Find<IFriendsSystemModel>(*game)->SetDirty();
            Publish(*game, RejectMessage()); // the tutorial's offer
            Publish(*game, OpenFriendsListMessage());
        }
    }

    template <typename T>
    static std::shared_ptr<T> Find(Game& game)
    {
        const auto screens = game.Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
        return screens->back()->Container()->Resolve<T>();
    }
    template <typename TMessage>
    void Publish(Game& game, TMessage message)
    {
        game.Root().Resolve<IMessageBusPublisher>()->Publish(std::move(message));
        anna.Pass(0.5);
    }
    static std::string Screen(Game& game)
    {
        const auto screens = game.Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
        return std::string(screens->back()->ControllerType().Name());
    }
    static std::string Toast(Game& game)
    {
        return game.Root().Resolve<IObservableMessageModel>()->Message()->GetSilently().value_or("");
    }

    NoGraphics graphics;
    TestApp anna;
    std::optional<Game> bela;
    std::string annasId;
    std::string belasId;
};

TEST_F(TwoGamesTest, FriendsSeeAndChallengeEachOther)
{
    const auto annasFriends = Find<IFriendsSystemNodeGroup>(*anna.game);
    Publish(*anna.game, ChallengeFriendMessage{belasId});
    EXPECT_EQ(Screen(*anna.game), "ChallengeAndWaitForAcceptScreen");
    EXPECT_EQ(Find<IFriendsSystemNodeGroup>(*bela)->GetFriendStatus(annasId).status, 7);
    EXPECT_TRUE(Find<IObservableChallengePending>(*bela)->HasChallengePending()->GetSilently());

    Publish(*anna.game, CancelMessage());
    EXPECT_EQ(Screen(*anna.game), "FriendsListScreen");
    EXPECT_FALSE(Find<IObservableChallengePending>(*bela)->HasChallengePending()->GetSilently());

    bela.reset();
    anna.Pass(5);
    EXPECT_EQ(annasFriends->GetFriendStatus(belasId).status, 0);
}

TEST_F(TwoGamesTest, WithoutAServerAnAcceptedChallengeLeadsBothBack)
{
    Publish(*anna.game, ChallengeFriendMessage{belasId});
    Publish(*bela, AcceptChallengeMessage{annasId});
    anna.Pass(2);
    EXPECT_EQ(Screen(*anna.game), "FriendsListScreen");
    EXPECT_EQ(Toast(*anna.game), "messages.no-game-server");
    EXPECT_EQ(Screen(*bela), "FriendsListScreen");
    EXPECT_EQ(Toast(*bela), "messages.challenge-cancelled");
}

TEST_F(TwoGamesTest, WhenBothChallengeEachOtherOneAccepts)
{
    anna.game->Root().Resolve<IMessageBusPublisher>()->Publish(ChallengeFriendMessage{belasId});
    Publish(*bela, ChallengeFriendMessage{annasId});
    anna.Pass(1);
    // There is no server, so both are back already, and neither challenge is open any more.
    for (Game* game : {&*anna.game, &*bela})
    {
        EXPECT_EQ(Screen(*game), "FriendsListScreen");
        EXPECT_FALSE(Find<IObservableChallengePending>(*game)->HasChallengePending()->GetSilently());
    }
}

} // namespace
