#include "app/settings/QualityConfig.h"
#include "app/TestApp.h"
#include "framework/screens/FriendChallenges.h"
#include "framework/screens/FriendsSystemModel.h"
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

} // namespace

TEST(TwoGamesTest, FriendsOnOneMachineSeeAndChallengeEachOther)
{
    TestApp anna;
    anna.Open("a");
    NoGraphics graphics;
    std::optional<Game> bela;
    bela.emplace(
        anna.frames, GameSettings{.dataFolder = anna.folder.File("game"), .device = "b", .isStepped = true},
        [&](Platform::ScopeBuilder& builder) { builder.RegisterInstance(std::ref(graphics)).As<IGraphicsDevice>(); });
    anna.Pass(3);

    const auto idOf = [](Game& game) { return game.Root().Resolve<BackendClient>()->PlayerId(); };
    auto belasScreens = bela->Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
    const auto belasFriends = belasScreens->back()->Container()->Resolve<IFriendsSystemNodeGroup>();
    const auto belasChallenges = belasScreens->back()->Container()->Resolve<IObservableChallengePending>();
    belasScreens.reset();
    const auto annasFriends = anna.Find<IFriendsSystemNodeGroup>();
    const auto annasId = idOf(*anna.game);
    const auto belasId = idOf(*bela);

    const auto added = anna.Find<IZUBAppApi>()->AddFriend(belasId);
    anna.Pass(0.1);
    EXPECT_TRUE(added.Result());
    anna.Find<IFriendsSystemModel>()->SetDirty();
    annasFriends->ChallengeFriend(belasId);
    anna.Pass(0.3);
    EXPECT_EQ(belasFriends->GetFriendStatus(annasId).status, 7);
    EXPECT_TRUE(belasChallenges->HasChallengePending()->GetSilently());

    bela.reset();
    anna.Pass(5);
    EXPECT_EQ(annasFriends->GetFriendStatus(belasId).status, 0);
}
