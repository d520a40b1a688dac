#include "app/TestFriends.h"
#include "battle/online/GameClient.h"
#include "battle/runtime/BattleDrivers.h"
#include "flow/StartUpNodes.h"
#include "framework/screens/GameConnectionModel.h"
#include "metagame/IPlayerData.h"
#include "platform/net/MemoryNetwork.h"
#include "server/relay/BattleRelay.h"
#include "services/Matchmaking.h"

namespace ZUB
{
namespace
{

using Platform::Task;

// An in-memory game server, which matches any two players who look for a fight.
struct TestServer
{
    void Step(double now)
    {
        network.time = now;
        if (relay && !isDead)
            relay->Update();
    }

    void Look(const std::vector<TicketPlayer>& players)
    {
        for (const auto& player : players)
            waiting.push_back(player.id);
        if (waiting.size() < 2)
            return;
        BattleSettingsMessage battle{.arena = "Forest", .playerIds = {waiting[0], waiting[1]}};
        for (auto& player : battle.players)
            player.deck = std::vector<BattlerCard>(8, {"AxeKick", 1});
        const auto newPasses = relay->StartBattle(battle);
        for (std::size_t slot = 0; slot < 2; ++slot)
            passes[waiting[slot]] = newPasses[slot];
        waiting.clear();
    }

    Platform::MemoryNetwork network;
    std::unique_ptr<BattleRelay> relay = std::make_unique<BattleRelay>(network, 9000);
    std::vector<std::string> waiting;
    std::map<std::string, std::uint32_t> passes;
    bool isDead = false;
    bool isSlow = false;
    bool hasTwoVersions = false; // the clients have incompatible versions
    std::string isClosedTo;      // id of a player who can't join battles
};

// One player's connection to the server.
class ServerConnection final : public IMatchmaking, public IBattlePasses
{
public:
    ServerConnection(TestServer& server, const std::string& playerId) : _server(server), _playerId(playerId) {}

    Task<> SignInAnonymously() override { return {}; }
    bool IsSignedIn() const override { return true; }
    std::string PlayerId() const override { return _playerId; }
    void SignOut() override {}
    Task<std::vector<RegionQuality>> MeasureRegions(std::vector<std::string>) override
    {
        return Task<std::vector<RegionQuality>>::FromResult({});
    }
    Task<std::string> CreateTicket(MatchmakingTicket ticket) override
    {
        if (_server.hasTwoVersions && ticket.players.size() == 1)
            return Task<std::string>::FromException(std::make_exception_ptr(VersionMismatchError("another version")));
        _server.Look(ticket.players);
        return Task<std::string>::FromResult("ticket");
    }
    Task<std::optional<ServerAssignment>> GetTicket(std::string) override
    {
        if (_server.hasTwoVersions)
            return Task<std::optional<ServerAssignment>>::FromResult(ServerAssignment{AssignmentStatus::Failed});
        return Task<std::optional<ServerAssignment>>::FromResult(
            !_server.isSlow && _server.passes.contains(_playerId)
                ? std::optional(ServerAssignment{AssignmentStatus::Found, "a trap", _server.relay->Port(), ""})
                : std::nullopt);
    }
    Task<> DeleteTicket(std::string) override
    {
        std::erase(_server.waiting, _playerId);
        return {};
    }
    Task<BattlePass> GetPass(Platform::CancellationToken) override
    {
        if (_server.isClosedTo == _playerId)
            return Platform::CompletionSource<BattlePass>().GetTask();
        return Task<BattlePass>::FromResult({"127.0.0.1", _server.passes.extract(_playerId).mapped()});
    }

private:
    TestServer& _server;
    const std::string& _playerId;
};

struct WithServer
{
    TestServer server;
};

struct OnlineFightTest : testing::Test, WithServer, TestFriends
{
    OnlineFightTest()
        : TestFriends([this](Platform::ScopeBuilder& builder, const std::string& playerId) {
              builder.RegisterInstance(std::ref(server.network)).As<Platform::INetwork>();
              builder.RegisterInstance(std::make_shared<ServerConnection>(server, playerId))
                  .As<IMatchmaking, IBattlePasses>();
          })
    {
        stepping =
            annasApp.frames.On(Platform::FrameEvent::Completions, [this] { server.Step(annasApp.frames.RealTime()); });
    }

    bool Await(const std::string& screen, double seconds)
    {
        const auto isThere = [&] { return Screen(Anna()) == screen && Screen(Bela()) == screen; };
        for (double passed = 0; passed < seconds && !isThere(); passed += 0.1)
            annasApp.Pass(0.1);
        return isThere();
    }
    // Reports that Bela has loaded the battle, because her client has no views to do so.
    bool AwaitFight()
    {
        if (!Await("BattleLoadingController", 5))
            return false;
        Find<IBattleNetworkAndTimeUpdater>(Bela())->SetReadyToStart();
        return Await("BattleScreen", 20);
    }

    // Both players go home, and get enough trophies for online battles.
    void EnterRanks()
    {
        for (Game* game : {&Anna(), &Bela()})
        {
            Publish(*game, OpenHomeMessage());
            for (int i = 0; i < 10; ++i)
                Find<IZUBAppApi>(*game)->BattleFinished(BattleResult::ResultTypes::Victory, 0, 0).Forget();
            annasApp.Pass(0.5);
            game->Root().Resolve<Platform::IPreferences>()->Delete(k_pendingTutorialKey);
        }
    }

    bool IsSearching() { return Find<IObservableGameConnectionModel>(Anna())->IsSearching()->GetSilently(); }

    Platform::DisposableHandle stepping;
};

TEST_F(OnlineFightTest, FriendsFightAndWantARematchAtTheSameMoment)
{
    Publish(Anna(), ChallengeFriendMessage{belasId});
    Publish(Bela(), AcceptChallengeMessage{annasId});
    ASSERT_TRUE(AwaitFight());
    ASSERT_TRUE(Await("BattleResultScreen", 200)) << "nobody strikes, so time runs out";
    Anna().Root().Resolve<IMessageBusPublisher>()->Publish(RematchMessage());
    Publish(Bela(), RematchMessage());
    EXPECT_TRUE(AwaitFight());
}

TEST_F(OnlineFightTest, WhoCallsOffAnAcceptedChallengeKeepsNobodyWaiting)
{
    const auto fight = [this] {
        Publish(Anna(), ChallengeFriendMessage{belasId});
        Publish(Bela(), AcceptChallengeMessage{annasId});
        annasApp.Pass(2);
    };
    const auto expectAnnaIsTold = [this] {
        Publish(Bela(), CancelMessage());
        EXPECT_EQ(Screen(Bela()), "FriendsListScreen");
        EXPECT_EQ(Screen(Anna()), "FriendsListScreen");
        annasApp.Pass(1);
        EXPECT_EQ(Toast(Anna()), "messages.friend-did-not-come");
        Anna().Root().Resolve<IMessageModel>()->NewMessage(Messages::ComingSoon);
    };
    server.isSlow = true;
    fight();
    EXPECT_EQ(Screen(Anna()), "ChallengeMatchmakerScreen");
    expectAnnaIsTold();

    server.isSlow = false;
    server.passes.clear();
    server.waiting.clear();
    server.isClosedTo = belasId;
    fight();
    EXPECT_EQ(Screen(Anna()), "BattleLoadingController") << "the arena is there, but nobody else";
    expectAnnaIsTold();
}

TEST_F(OnlineFightTest, FriendsWithDifferentVersionsBothReadWhyTheyCantFight)
{
    server.hasTwoVersions = true;
    Publish(Anna(), ChallengeFriendMessage{belasId});
    Publish(Bela(), AcceptChallengeMessage{annasId});
    annasApp.Pass(2);
    for (Game* game : {&Anna(), &Bela()})
    {
        EXPECT_EQ(Screen(*game), "FriendsListScreen");
        EXPECT_EQ(Toast(*game), "messages.friend-has-another-version");
    }
}

TEST_F(OnlineFightTest, WhoHasAnotherVersionThanTheServerReadsItBeforeTheComputerComes)
{
    EnterRanks();
    server.hasTwoVersions = true;
    Publish(Anna(), StartFightMessage());
    annasApp.Pass(1);
    EXPECT_EQ(Toast(Anna()), "messages.server-has-another-version");
    EXPECT_EQ(Screen(Anna()), "RandomMatchmakerScreen");
    annasApp.Pass(2);
    EXPECT_EQ(Screen(Anna()), "BattleLoadingController");
}

TEST_F(OnlineFightTest, WhoseOpponentDoesntComeLooksForAnother)
{
    EnterRanks();
    server.isClosedTo = belasId;
    Publish(Anna(), StartFightMessage());
    Publish(Bela(), StartFightMessage());
    annasApp.Pass(2);
    EXPECT_EQ(Screen(Anna()), "BattleLoadingController");
    Publish(Bela(), CancelMessage());
    annasApp.Pass(10);
    EXPECT_EQ(Screen(Anna()), "RandomMatchmakerScreen");
}

TEST_F(OnlineFightTest, WhoseOpponentLeavesWhileTheFightLoadsHasItForHimself)
{
    EnterRanks();
    Publish(Anna(), StartFightMessage());
    Publish(Bela(), StartFightMessage());
    ASSERT_TRUE(Await("BattleLoadingController", 5));
    belasGame.reset();
    annasApp.Pass(10);
    EXPECT_EQ(Screen(Anna()), "BattleScreen");
    annasApp.Pass(190);
    EXPECT_EQ(Screen(Anna()), "BattleResultScreen");
    Publish(Anna(), RematchMessage());
    EXPECT_EQ(Screen(Anna()), "RandomMatchmakerScreen");
}

TEST_F(OnlineFightTest, ALostServerLeadsHome)
{
    EnterRanks();
    Publish(Anna(), StartFightMessage());
    EXPECT_EQ(Screen(Anna()), "RandomMatchmakerScreen");
    Publish(Anna(), CancelMessage());
    EXPECT_EQ(Screen(Anna()), "HomeScreen");
    Publish(Bela(), StartFightMessage());
    annasApp.Pass(2);
    EXPECT_EQ(Screen(Bela()), "RandomMatchmakerScreen") << "nobody is matched with one who has cancelled";

    Publish(Anna(), StartFightMessage());
    ASSERT_TRUE(AwaitFight());
    server.isDead = true;
    annasApp.Pass(0.9);
    EXPECT_FALSE(IsSearching());
    annasApp.Pass(0.3);
    EXPECT_TRUE(IsSearching()) << "nobody is left wondering why the fight stands still";
    server.isDead = false;
    annasApp.Pass(0.2);
    EXPECT_FALSE(IsSearching());
    server.isDead = true;
    const int trophies = Find<IPlayerData>(Anna())->GetTrophies();
    Find<IPlayerData>(Anna())->UpdateTrophies(trophies + 32); // makes the local copy stale
    EXPECT_TRUE(Await("HomeScreen", 11));
    annasApp.Pass(1.5);
    EXPECT_EQ(Find<IPlayerData>(Anna())->GetTrophies(), trophies);
    EXPECT_EQ(Toast(Anna()), "messages.game-server-lost");
}

} // namespace
} // namespace ZUB
