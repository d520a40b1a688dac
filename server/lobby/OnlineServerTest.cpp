#include "server/lobby/OnlineServer.h"

#include "avatars/studio/AvatarStudio.h"
#include "battle/content/Arenas.h"
#include "battle/content/BattleContent.h"
#include "battle/online/GameClientWaitingForBattleSettings.h"
#include "metagame/FriendMessage.h"
#include "platform/assets/AssetFolder.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Random.h"
#include "platform/base/WaitFor.h"
#include "platform/frame/FrameLoop.h"
#include "services/BackendClient.h"
#include "services/Chat.h"
#include "services/local/Database.h"
#include "services/local/Schema.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"
#include "services/remote/JsonFields.h"
#include "services/remote/RemoteBackend.h"
#include "services/remote/RemoteChat.h"
#include "services/remote/RemoteMatchmaking.h"
#include "services/remote/RemoteServer.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

using namespace ZUB;

namespace
{

// A real server, and clients that share the test's frame loop.
class OnlineServerTest : public testing::Test
{
protected:
    OnlineServerTest() { Open("server"); }

    struct Game final : IChatListener
    {
        Game(OnlineServerTest& test, const std::string& name)
            : server(RemoteServer::Create({{"localhost", test.server->Port()}, test.folder.File(name)}, test.frames)),
              backend(server), client(backend, test.frames), chat(RemoteChat(server).CreateClient(*this)),
              matchmaking(server)
        {}

        void OnChatStateChanged(ChatState newState) override { state = newState; }
        void OnPrivateMessage(const std::string& senderId, const std::string& text) override
        {
            heard += senderId + ": " + text + "\n";
        }
        void OnStatusUpdate(const std::string& playerId, int status, const std::optional<std::string>&) override
        {
            statuses[playerId] = status;
        }

        std::shared_ptr<RemoteServer> server;
        RemoteBackend backend;
        BackendClient client;
        ChatState state = ChatState::Disconnected;
        std::string heard;
        std::map<std::string, int> statuses;
        std::unique_ptr<IChatClient> chat;
        RemoteMatchmaking matchmaking;
    };

    void SignIn(Game& game, const std::string& name)
    {
        Await(game.client.Call(LoginWithCustomIDRequest{name}));
        Await(game.client.Call(UpdateDisplayNameRequest{name}));
    }
    void Enter(Game& game, const std::string& friendId)
    {
        const auto token = Await(game.client.Call(GetChatTokenRequest())).token;
        game.chat->Connect({game.client.PlayerId(), token, 2});
        game.chat->AddFriends({friendId});
    }
    // Creates a ticket and returns its status; nothing if the server refuses the ticket.
    std::optional<AssignmentStatus> Look(Game& game, std::vector<std::string> playerIds)
    {
        MatchmakingTicket ticket;
        for (auto& id : playerIds)
            ticket.players.push_back({std::move(id)});
        const auto created = game.matchmaking.CreateTicket(std::move(ticket));
        Until([&] { return created.HasEnded(); });
        if (created.IsFailed())
            return std::nullopt;
        return Await(game.matchmaking.GetTicket(created.Result()))->status;
    }
    BattleSettings EnterBattle(Game& game)
    {
        GameClient client(network, game.matchmaking);
        client.Connect({"", server->Port()});
        GameClientWaitingForBattleSettings waiting;
        Until([&] {
            client.Service(&waiting);
            client.FlushSend();
            return waiting.BattleSettings().has_value();
        });
        return waiting.BattleSettings().value();
    }

    void Until(const std::function<bool()>& condition)
    {
        Platform::WaitFor("the server", condition, [this] { frames.Step(0.001); });
    }
    template <typename T>
    T Await(const Platform::Task<T>& task)
    {
        Until([&] { return task.HasEnded(); });
        if constexpr (!std::is_void_v<T>)
            return task.Result();
    }

    void Open(const std::string& name)
    {
        const int port = server ? server->Port() : 0;
        server.reset();
        constexpr int k_attempts = 10; // retries, because a port that is free for UDP may be taken for TCP
        for (int attempt = 1; !server; ++attempt)
            try
            {
                server = std::make_unique<OnlineServer>(
                    OnlineServerSettings{port, folder.File(name), k_testEconomy}, studio);
            }
            catch (const std::runtime_error&)
            {
                if (port != 0 || attempt == k_attempts)
                    throw;
            }
    }

    const Platform::Log::Capture log;
    const TestFolder folder;
    const AvatarStudio studio;
    Platform::FrameLoop frames;
    Platform::ENetNetwork network;
    std::unique_ptr<OnlineServer> server;
};

TEST_F(OnlineServerTest, PlayersFindTheirAccountsAgain)
{
    {
        Game game(*this, "game");
        Await(game.client.Call(LoginWithCustomIDRequest{"device"}));
        Await(game.client.Call(UpdateDisplayNameRequest{"Änna"}));
    }
    Open("server");
    Game game(*this, "game");
    Await(game.client.Call(LoginWithCustomIDRequest{"device"}));
    const auto info = Await(game.client.Call(GetPlayerInfoRequest{{.playerProfile = true}}));
    EXPECT_EQ(info->playerProfile->displayName, "Änna");
}

TEST_F(OnlineServerTest, GamesGoOnWhenTheServerHasStartedAgain)
{
    Game anna(*this, "game");
    SignIn(anna, "Anna");
    const auto replaced = Await(anna.client.Call(GetChatTokenRequest())).token;
    const auto token = Await(anna.client.Call(GetChatTokenRequest())).token;
    Open("server");
    EXPECT_EQ(
        Await(anna.client.Call(GetPlayerInfoRequest{{.playerProfile = true}}))->playerProfile->displayName, "Anna");
    for (const auto& [usedToken, state] :
         {std::pair(token, ChatState::Connected), std::pair(replaced, ChatState::Disconnected)})
    {
        anna.chat->Connect({anna.client.PlayerId(), usedToken, 2});
        Until([&] {
            anna.chat->Service();
            return anna.state == state;
        });
    }
}

TEST_F(OnlineServerTest, WhoHoldsManyConnectionsShutsNobodyElseOut)
{
    constexpr int k_many = 600;
    std::vector<int> sockets;
    sockaddr_in to{
        .sin_family = AF_INET,
        .sin_port = htons(static_cast<std::uint16_t>(server->Port())),
        .sin_addr = {htonl(INADDR_LOOPBACK)}};
    for (int i = 0; i < k_many; ++i)
    {
        const auto address = INADDR_LOOPBACK + 1 + static_cast<in_addr_t>(i % 3);
        const sockaddr_in from{.sin_family = AF_INET, .sin_addr = {htonl(address)}};
        sockets.push_back(socket(AF_INET, SOCK_STREAM, 0));
        ASSERT_EQ(bind(sockets.back(), reinterpret_cast<const sockaddr*>(&from), sizeof from), 0);
        ASSERT_EQ(connect(sockets.back(), reinterpret_cast<sockaddr*>(&to), sizeof to), 0);
    }
    // These clients never finish their TLS handshake, but send a byte now and then, so that the server keeps waiting.
    const auto greeting = frames.On(Platform::FrameEvent::Update, [&, sent = 0]() mutable {
        constexpr std::uint8_t k_start[] = {22, 3, 1, 63, 255}; // the header of a TLS handshake record of 16,383 bytes
        if (frames.FrameCount() % 50 != 0)
            return;
        const std::uint8_t byte = sent < std::ssize(k_start) ? k_start[sent] : 0;
        ++sent;
        for (const int open : sockets)
            send(open, &byte, 1, MSG_NOSIGNAL);
    });
    Game game(*this, "game");
    SignIn(game, "Anna");
    for (const int open : sockets)
        close(open);
}

TEST_F(OnlineServerTest, FewBytesDontBecomeMany)
{
    Game game(*this, "game");
    SignIn(game, "anna");
    const std::string ticket = "Authorization: Bearer " + game.server->ticket;
    Platform::HttpClient http(frames);
    const auto url = "https://localhost:" + std::to_string(server->Port());
    http.PinServerKey(Await(http.ReadServerKey(url)));

    std::string ranges = "Range: bytes=0-";
    std::string events = R"({"class":"WriteEvents","events":[{})";
    for (int i = 0; i < 1000; ++i)
        ranges += ",0-";
    for (int i = 0; i < 100'000; ++i)
        events += ",{}";
    events += "]}";
    const std::string photo(3'000'000, 'x');
    ChatCall chat{.playerId = game.client.PlayerId(), .token = Await(game.client.Call(GetChatTokenRequest())).token};
    chat.friends[std::string(10'000, 'x')] = 0;

    struct
    {
        const char* path;
        std::string body;
        std::vector<std::string> headers;
        int status;
    } cases[] = {
        {"/ping", "x", {"Content-Encoding: gzip"}, 415},
        {"/ping", "x", {"Transfer-Encoding: chunked"}, 411},
        {"/nothing", "", {ranges}, 416},
        {"/backend", events, {}, 413},
        {"/backend", events, {ticket}, 413},
        {"/backend", photo, {ticket}, 413},
        {"/avatars", photo, {}, 413},
        {"/avatars", photo, {ticket}, 400}, // the body is read, but isn't JSON
        {"/chat", WriteRecord(chat), {ticket}, 400},
        {"/tickets", R"({"playerIds":[")" + chat.playerId + "\"]}", {ticket}, 426}, // unknown client version
    };
    for (auto& [path, body, headers, status] : cases)
    {
        headers.emplace_back("Content-Type: application/json");
        const auto answer = Await(http.Send({.url = url + path, .body = body, .headers = headers}));
        EXPECT_EQ(answer.status, status) << path << ' ' << body.size() << ' ' << headers.size();
        EXPECT_LT(answer.body.size(), 200U);
    }
    const auto manyLines = http.Send({.url = url + "/ping", .headers = std::vector<std::string>(6000, "a: b")});
    Until([&] { return manyLines.HasEnded(); });
    EXPECT_TRUE(manyLines.IsFailed()) << "each takes far more room than it has bytes";
}

TEST_F(OnlineServerTest, ACrowdOfNewPlayersKeepsNobodyOut)
{
    Game game(*this, "game");
    const auto signIn = [&](const std::string& device) {
        const auto call = game.client.Call(LoginWithCustomIDRequest{device});
        Until([&] { return call.HasEnded(); });
        return call.IsCompleted();
    };
    EXPECT_TRUE(signIn("Anna's"));
    int admitted = 0;
    for (int i = 0; i < 210; ++i)
        admitted += signIn(std::to_string(i));
    EXPECT_EQ(admitted, 199);
    EXPECT_TRUE(signIn("Anna's"));
}

// Credentials for one server are useless on another, even if the other has a stolen copy of the accounts.
TEST_F(OnlineServerTest, WhatOpensAnAccountHereOpensNoneElsewhere)
{
    const auto signIn = [&](const std::string& name) {
        Game game(*this, name);
        return Await(game.client.Call(LoginWithCustomIDRequest{"device"})).playerId;
    };
    const auto playerId = signIn("game");
    server.reset();
    std::filesystem::create_directory(folder.File("another server"));
    std::filesystem::copy(folder.File("server/players.db"), folder.File("another server/players.db"));
    Open("another server");
    EXPECT_NE(signIn("same game"), playerId);
}

TEST_F(OnlineServerTest, NobodyElseAnswersUnderTheServersAddress)
{
    {
        Game game(*this, "game");
        Await(game.client.Call(LoginWithCustomIDRequest{"device"}));
    }
    Open("an imposter's server");
    Game game(*this, "game");
    const auto call = game.client.Call(LoginWithCustomIDRequest{"device"});
    Until([&] { return call.HasEnded(); });
    EXPECT_TRUE(call.IsFailed());
}

TEST_F(OnlineServerTest, FriendsSeeEachOtherAndTalk)
{
    Game anna(*this, "anna");
    Game bela(*this, "bela");
    SignIn(anna, "anna");
    SignIn(bela, "bela");
    const std::string annasId = anna.client.PlayerId();
    const std::string belasId = bela.client.PlayerId();
    Enter(anna, belasId);
    Enter(bela, annasId);
    const auto service = [&](const std::function<bool()>& condition) {
        Until([&] {
            anna.chat->Service();
            bela.chat->Service();
            return condition();
        });
    };
    service([&] { return anna.statuses[belasId] == 2 && bela.statuses[annasId] == 2; });
    EXPECT_EQ(anna.state, ChatState::Connected);

    bela.chat->SetStatus(6);
    std::string all;
    for (int i = 0; i < 20; ++i)
    {
        anna.chat->SendPrivateMessage(belasId, std::to_string(i));
        all += annasId + ": " + std::to_string(i) + "\n";
        service([] { return true; });
    }
    service([&] { return bela.heard.size() >= all.size() && anna.statuses[belasId] == 6; });
    EXPECT_EQ(bela.heard, all);

    anna.chat->Disconnect();
    service([&] { return bela.statuses[annasId] == 0; });
    anna.chat->Connect({annasId, "guessed", 2});
    service([&] { return anna.state == ChatState::Disconnected; });
}

TEST_F(OnlineServerTest, PlayersFightEachOtherAsTheServerKnowsThem)
{
    const std::string name = "龍虎風雲山水火木金土天地日月星辰春夏秋冬東南西北中"; // 25 characters
    Game anna(*this, "anna");
    Game bela(*this, "bela");
    EXPECT_FALSE(Look(anna, {"anna"}));
    SignIn(anna, name);
    SignIn(bela, "bela");
    EXPECT_FALSE(Look(anna, {bela.client.PlayerId()}));
    Database accounts(folder.File("server/players.db"), k_backendSchema);
    accounts.Run("UPDATE cards SET level = 3 WHERE itemId = ?", std::string("Flurry"));
    accounts.Run("UPDATE players SET xp = ?", 1000);
    EXPECT_EQ(Look(anna, {anna.client.PlayerId()}), AssignmentStatus::InProgress);
    EXPECT_EQ(Look(bela, {bela.client.PlayerId()}), AssignmentStatus::Found);

    const auto battle = EnterBattle(bela);
    EXPECT_EQ(
        battle.battleViewDefinition.battleArena, LoadBattleContent<Arenas>(*OpenBattleContent(), "Arenas")->fight);
    EXPECT_EQ(battle.battleViewDefinition.battlerViews[0].name, name.substr(0, 60)); // truncated to 20 characters
    EXPECT_EQ(battle.battleViewDefinition.battlerViews[1].name, "bela");
    for (const auto& battler : battle.battleDefinition.battlers)
    {
        EXPECT_EQ(battler.basicStateSet, "DefaultSet");
        EXPECT_THAT(battler.deck, testing::SizeIs(8));
        EXPECT_EQ(battler.deck[0].level, 0);
        EXPECT_EQ(battler.deck[1].level, 5); // an epic card, whose level offset is 5
        EXPECT_EQ(battler.deck[4].level, 3); // upgraded
        EXPECT_GT(battler.level, 2);
    }

    const auto report = [&](const std::string& key) {
        const auto call = anna.client.Call(ExecuteFunctionRequest{
            "BattleFinished",
            R"({"ResultType": "Victory", "DailyTrainingProgress": 0, "IdempotencyKey": ")" + key + "\"}"});
        Until([&] { return call.HasEnded(); });
        return call.IsCompleted();
    };
    EXPECT_TRUE(report("a"));
    EXPECT_FALSE(report("b")) << "the referee sees it, and no battle is so short";
}

TEST_F(OnlineServerTest, NobodyWaitsForAnOpponentWhoHasCancelled)
{
    Game anna(*this, "anna");
    Game bela(*this, "bela");
    SignIn(anna, "anna");
    SignIn(bela, "bela");
    const auto ticket = Await(anna.matchmaking.CreateTicket({.players = {{anna.client.PlayerId()}}}));
    EXPECT_EQ(Look(bela, {bela.client.PlayerId()}), AssignmentStatus::Found);
    Await(anna.matchmaking.DeleteTicket(ticket));
    GameClient client(network, bela.matchmaking);
    client.Connect({"", server->Port()});
    std::string reason;
    Until([&] {
        try
        {
            client.Service(nullptr);
            client.ThrowIfLost();
        }
        catch (const GameServerLost& lost)
        {
            reason = lost.what();
        }
        return !reason.empty();
    });
    EXPECT_NE(reason, "The game server doesn't answer any more.") << "the client learns it at once, without a timeout";
    Await(anna.matchmaking.CreateTicket({.players = {{anna.client.PlayerId()}}}));
    EXPECT_EQ(Look(bela, {bela.client.PlayerId()}), AssignmentStatus::InProgress) << "she would do it again";
}

TEST_F(OnlineServerTest, WhoCantFightGetsNoTicket)
{
    Game game(*this, "game");
    SignIn(game, "anna");
    const auto look = [&](const std::string& moveSet, const std::vector<std::string>& deck) {
        const nlohmann::json loadout{{"BasicStateSet", moveSet}, {"Deck", deck}};
        const nlohmann::json arguments{{"value", loadout.dump()}};
        Await(game.client.Call(ExecuteFunctionRequest{"SetBattlerLoadoutData", arguments.dump()}));
        return Look(game, {game.client.PlayerId()}).has_value();
    };
    const std::vector<std::string> cards{"AxeKick", "DynamicEntry", "EnergyBall", "SpinKick",
                                         "Flurry",  "GroundPound",  "LungePunch", "PowerSmash"};
    EXPECT_TRUE(look("DefaultSet", cards));
    EXPECT_FALSE(look("DefaultSet", {}));
    EXPECT_FALSE(look("Unknown", cards));
    EXPECT_FALSE(look("KickAndArrowSet", cards)); // this move set requires a card that new players don't have
}

TEST_F(OnlineServerTest, FriendsFightOnceTheChallengeIsAccepted)
{
    Game anna(*this, "anna");
    Game bela(*this, "bela");
    SignIn(anna, "anna");
    SignIn(bela, "bela");
    const std::vector<std::string> both{anna.client.PlayerId(), bela.client.PlayerId()};
    EXPECT_FALSE(Look(anna, both));
    Enter(anna, both[1]);
    Enter(bela, both[0]);
    const auto isIn = [&] {
        anna.chat->Service();
        bela.chat->Service();
        return anna.state == ChatState::Connected && bela.state == ChatState::Connected;
    };
    Until(isIn);
    const auto accept = [&] {
        anna.heard.clear();
        bela.chat->SendPrivateMessage(both[0], ToText(FriendMessage("AcceptChallenge")));
        Until([&] { return isIn() && !anna.heard.empty(); });
    };
    accept();
    EXPECT_EQ(Look(anna, both), AssignmentStatus::Found);
    EXPECT_EQ(EnterBattle(bela).battleViewDefinition.battlerViews[0].name, "anna");
    EXPECT_FALSE(Look(anna, both)); // each battle needs a new acceptance
    accept();
    EXPECT_EQ(Look(bela, {both[1]}), AssignmentStatus::InProgress);
    EXPECT_FALSE(Look(anna, both)) << "the friend looks for another opponent now";

    Database accounts(folder.File("server/players.db"), k_backendSchema);
    auto friendships = accounts.Query("SELECT COUNT(*) FROM friends");
    friendships.Next();
    EXPECT_EQ(friendships.Number(0), 2) << "both have shown that they know each other";
}

TEST_F(OnlineServerTest, RandomBytesDoNoHarm)
{
    Platform::Random random(1);
    for (int i = 0; i < 200; ++i)
    {
        const int caller = socket(AF_INET, SOCK_STREAM, 0);
        ASSERT_GE(caller, 0);
        const sockaddr_in address{
            .sin_family = AF_INET,
            .sin_port = htons(static_cast<std::uint16_t>(server->Port())),
            .sin_addr = {htonl(INADDR_LOOPBACK)}};
        ASSERT_EQ(connect(caller, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
        std::string bytes(static_cast<std::size_t>(random.Range(1, 2000)), '\0');
        for (char& byte : bytes)
            byte = static_cast<char>(random.Range(0, 256));
        if (i % 2 == 0)
            bytes.replace(0, 3, "\x16\x03\x01"); // the start of a TLS handshake
        EXPECT_GT(send(caller, bytes.data(), bytes.size(), MSG_NOSIGNAL), 0);
        close(caller);
    }
    Game game(*this, "game");
    EXPECT_FALSE(Await(game.client.Call(LoginWithCustomIDRequest{"device"})).playerId.empty());
}

} // namespace
