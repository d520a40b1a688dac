#include "battle/online/GameClient.h"

#include "battle/online/GameClientWaitingForBattleSettings.h"
#include "platform/async/CompletionSource.h"
#include "platform/base/LogCapture.h"
#include "platform/net/MemoryNetwork.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

struct Passes final : IBattlePasses
{
    Platform::CompletionSource<BattlePass> source;

    Platform::Task<BattlePass> GetPass(Platform::CancellationToken /*token*/) override { return source.GetTask(); }
};

struct GameClientTest : testing::Test
{
    void Serve(double seconds, IGameClientHandler* handler = nullptr)
    {
        for (const double end = network.time + seconds; network.time < end; network.time += 0.05)
            client.Service(handler);
    }

    Platform::Log::Capture log;
    Platform::MemoryNetwork network;
    std::unique_ptr<Platform::INetworkDriver> server = network.CreateDriver();
    Passes passes;
    GameClient client{network, passes};
};

TEST_F(GameClientTest, ConnectsOnceItHasItsPass)
{
    server->Listen(9000, 1);
    client.Connect({"the.friends.trap", 9001});
    Serve(1);
    EXPECT_FALSE(server->NextEvent());
    passes.source.TrySetResult({"127.0.0.1", 7, 9000});
    Serve(1);
    const auto event = server->NextEvent();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->pass, 7);
    client.ThrowIfLost();
}

TEST_F(GameClientTest, IsLostWhereNobodyAnswers)
{
    client.Connect({"", 9000});
    Serve(9.5);
    client.ThrowIfLost();
    network.time += 20; // one long frame, which doesn't count as silence
    Serve(0.3);
    client.ThrowIfLost();
    Serve(0.5);
    EXPECT_THROW(client.ThrowIfLost(), GameServerLost);
}

TEST_F(GameClientTest, IsLostWithoutAPass)
{
    client.Connect({"", 9000});
    passes.source.TrySetException(std::make_exception_ptr(std::runtime_error("no battle")));
    client.Service(nullptr);
    EXPECT_THROW(client.ThrowIfLost(), GameServerLost);
}

// Chinese characters take three bytes each, so fewer of them fit into a name.
TEST_F(GameClientTest, HearsWhoFightsWhom)
{
    server->Listen(9000, 1);
    client.Connect({"", 9000});
    passes.source.TrySetResult({"127.0.0.1", 7});
    GameClientWaitingForBattleSettings waiting;
    Serve(0.1, &waiting);
    const auto connection = server->NextEvent()->connection;

    BattleSettingsMessage settings{"Forest", {"ada", "bo"}};
    for (int i = 0; i < 25; i++)
        settings.players[0].name += "\xE5\x88\x80";
    settings.players[0].seed = -5;
    settings.players[0].basicStateSet = "";
    settings.players[0].deck.assign(12, {"Card", 3});
    settings.players[0].readyPlayerMeUrl = std::string(126, 'u');
    settings.players[1].readyPlayerMeUrl = std::string(125, 'u');
    Platform::PacketWriter writer;
    writer.Byte(static_cast<std::uint8_t>(GameMessageCode::BattleSettings));
    settings.Write(writer);
    server->Send(connection, Platform::Delivery::Reliable, writer.Written());
    Serve(0.1, &waiting);

    ASSERT_TRUE(waiting.BattleSettings());
    EXPECT_THAT(waiting.PlayerIds(), testing::ElementsAre("ada", "bo"));
    const auto& [definition, view, initialSettings] = *waiting.BattleSettings();
    EXPECT_EQ(view.battleArena, "Forest");
    EXPECT_EQ(view.battlerViews[0].name, settings.players[0].name.substr(0, 60));
    EXPECT_EQ(view.battlerViews[0].readyPlayerMeUrl, "") << "half an address leads nowhere";
    EXPECT_EQ(view.battlerViews[1].readyPlayerMeUrl, settings.players[1].readyPlayerMeUrl);
    EXPECT_EQ(definition.battlers[0].randomSeed, 0xFFFFFFFB);
    EXPECT_EQ(definition.battlers[0].basicStateSet, "DefaultSet");
    EXPECT_EQ(definition.battlers[0].deck.size(), 8);
}

} // namespace
} // namespace ZUB
