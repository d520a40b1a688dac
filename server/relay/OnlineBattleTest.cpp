#include "platform/base/LogCapture.h"
#include "server/relay/TestOnlineBattle.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

constexpr Platform::NetworkQuality k_train{0.08, 0.04, 0.05};

struct OnlineBattleTest : testing::Test
{
    Platform::Log::Capture log; // keeps the test's output readable
};

TEST_F(OnlineBattleTest, BothPlayersEndAlikeAndNobodyDecidesForThem)
{
    TestOnlineBattle battle(k_train);
    battle.Connect();
    battle.Run(400);
    ASSERT_TRUE(battle.games[0].battle->FinalState() && battle.games[1].battle->FinalState());
    EXPECT_EQ(
        FirstDifference(*battle.games[0].battle->FinalState(), *battle.games[1].battle->FinalState()), std::string());
    ASSERT_EQ(battle.ended.size(), 1);
    EXPECT_THAT(battle.ended[0].settings.playerIds, testing::ElementsAre("ada", "bo"));
    EXPECT_EQ(battle.ended[0].decidedInputs, 0);
}

TEST_F(OnlineBattleTest, BadNetworksChangeNothing)
{
    for (std::uint64_t seed = 1; seed <= 200; seed++)
    {
        const double badness = static_cast<double>(seed) / 200;
        TestOnlineBattle battle({0.15 * badness, 0.1 * badness, 0.2 * badness}, seed);
        battle.Connect();
        battle.Run(16);
        ASSERT_GT(battle.CommonTicks(), 9 * 60U) << seed;
        ASSERT_EQ(battle.AgreedTicks(), battle.CommonTicks()) << seed;
    }
}

TEST_F(OnlineBattleTest, WhoStaysFightsOnAgainstAPlayerWhoHasLeft)
{
    TestOnlineBattle battle(k_train);
    battle.Connect();
    battle.Run(15);
    battle.games[0].Leave();
    const auto& game = battle.games[1];
    for (int second = 0; second < 20; second++)
    {
        const auto before = game.hashes.size();
        battle.Run(1);
        EXPECT_NEAR(static_cast<double>(game.hashes.size() - before), 60, 12) << second;
    }
    battle.Run(300);
    ASSERT_TRUE(game.battle->FinalState());
    EXPECT_EQ(game.battle->FinalState()->coreState.gameResult.winnerId, 1);
}

TEST_F(OnlineBattleTest, WhoLeavesLowersTheGuard)
{
    TestOnlineBattle battle;
    battle.Connect();
    battle.Run(10);
    const auto& presses = *battle.games[0].battle->Presses().GetPlayerInputs(0);
    const auto hasGuarded = [&](int ticks) {
        return presses.GetInput(presses.InputCount() - ticks) == static_cast<int>(GameInputActions::Guard);
    };
    while (!hasGuarded(1) || !hasGuarded(5) || !hasGuarded(10)) // until the relay has received the guard
        battle.Run(0.01);
    battle.games[0].nextFrame += 0.6; // the client freezes for 0.6 seconds
    battle.Run(0.5);
    auto described = battle.relay->FindBattles("ada");
    battle.relay->Update();
    EXPECT_EQ(described.get()[0].inputs[0].back(), static_cast<int>(GameInputActions::Guard)) << "still held";
    battle.games[0].Leave();
    battle.Run(1);
    battle.games[1].Leave();
    battle.Run(1);
    ASSERT_EQ(battle.ended.size(), 1);
    EXPECT_EQ(battle.ended[0].inputs[0].back(), static_cast<int>(GameInputActions::Idle));
}

TEST_F(OnlineBattleTest, ALostServerLetsBothOut)
{
    for (const bool isKilled : {true, false})
    {
        TestOnlineBattle battle(k_train);
        battle.Connect();
        battle.Run(12);
        if (isKilled)
            battle.isRelayKilled = true;
        else
            battle.relay.reset();
        const double end = battle.network.time;
        const auto& model = battle.games[0].battle->Model();
        battle.Run(1.5);
        const int tick = model.GetCurrentTick();
        battle.Run(10.5);
        EXPECT_EQ(model.GetCurrentTick(), tick) << "the picture stands still";
        for (const TestGame& game : battle.games)
        {
            EXPECT_TRUE(game.isLost);
            EXPECT_NEAR(game.lostAt - end, isKilled ? 10 : 0, 0.3);
        }
    }
}

TEST_F(OnlineBattleTest, BothBeginFiveSecondsAfterTheSecondIsReady)
{
    for (const int rate : {20, 60, 144})
        for (const double loadingTime : {0.5, 20.0})
        {
            SCOPED_TRACE(testing::Message() << rate << " frames a second, " << loadingTime << " s of loading");
            TestOnlineBattle battle(k_train);
            battle.games[0].SetFrameRate(rate);
            battle.games[1].loadingTime = loadingTime;
            battle.Connect();
            battle.Run(30);
            const auto& [first, second] = battle.games;
            EXPECT_NEAR(second.startedAt - second.loadedAt, 5, 0.25);
            EXPECT_NEAR(first.startedAt, second.startedAt, 0.1);
        }
}

TEST_F(OnlineBattleTest, EveryFrameShowsOneTickMore)
{
    TestOnlineBattle battle(k_train);
    battle.Connect();
    battle.Run(10);
    for (TestGame& game : battle.games)
    {
        auto& model = game.battle->Model();
        int frames = 0;
        int jumps = 0;
        int last = model.AdjustedFrame()->GetSilently();
        const auto counting = model.CompleteFrame().Subscribe([&](const auto*) {
            const int tick = model.AdjustedFrame()->GetSilently();
            jumps += tick != std::exchange(last, tick) + 1;
            frames++;
        });
        battle.Run(10);
        EXPECT_GT(frames, 590);
        EXPECT_LE(jumps, 2); // a few are needed to follow the server's clock
    }
}

TEST_F(OnlineBattleTest, WhoNeverLoadsFightsAsIfGone)
{
    TestOnlineBattle battle;
    battle.games[1].loadingTime = 100;
    battle.Connect();
    battle.Run(50);
    EXPECT_NEAR(battle.games[0].startedAt, 35, 0.5);
    EXPECT_GT(battle.games[0].hashes.size(), 10 * 60U);
}

TEST_F(OnlineBattleTest, WithoutAnOpponentTheMatchEnds)
{
    TestOnlineBattle battle;
    battle.games[0].Connect(battle.relay->Port(), battle.passes[0]);
    battle.Run(11);
    EXPECT_TRUE(battle.games[0].isLost);
    ASSERT_EQ(battle.ended.size(), 1);
    EXPECT_EQ(battle.ended[0].seconds, 0);
}

TEST_F(OnlineBattleTest, DamagedMessagesChangeNothing)
{
    TestOnlineBattle battle(k_train);
    for (TestGame& game : battle.games)
        game.damagingNetwork.isOn = true;
    battle.Connect();
    battle.Run(60);
    EXPECT_GT(battle.CommonTicks(), 50 * 60U);
    EXPECT_EQ(battle.AgreedTicks(), battle.CommonTicks());
    for (const auto code :
         {GameMessageCode::BattleSettings, GameMessageCode::Ready, GameMessageCode::ClientGameInput,
          GameMessageCode::ServerGameInput, GameMessageCode::ClientGameInputAck})
        EXPECT_GT(battle.games[0].damagingNetwork.copies[code], 1000) << ToText(code);
}

// A malicious client, which can send anything.
struct Stranger
{
    Stranger(TestOnlineBattle& battle, std::uint32_t pass)
        : driver(battle.network.CreateDriver()), connection(driver->Connect({"", battle.relay->Port()}, pass))
    {}

    void Send(const ClientGameInput& message) const
    {
        Platform::PacketWriter writer;
        writer.Byte(static_cast<std::uint8_t>(GameMessageCode::ClientGameInput));
        message.Write(writer);
        driver->Send(connection, Platform::Delivery::Reliable, writer.Written());
    }
    // The number of messages since the last call, by type.
    std::map<GameMessageCode, int> Heard() const
    {
        std::map<GameMessageCode, int> heard;
        while (const auto event = driver->NextEvent())
            if (event->type == Platform::NetworkEvent::Type::Data)
                heard[static_cast<GameMessageCode>(event->data[0])]++;
        return heard;
    }

    std::unique_ptr<Platform::INetworkDriver> driver;
    Platform::ConnectionId connection;
};

TEST_F(OnlineBattleTest, NobodyElseHasASay)
{
    TestOnlineBattle battle;
    battle.Connect();
    battle.Run(10);
    const Stranger withoutPass(battle, battle.passes[0] + 1);
    const Stranger withUsedPass(battle, battle.passes[0]);
    for (int i = 0; i < 100; i++)
    {
        for (const Stranger* stranger : {&withoutPass, &withUsedPass})
            stranger->Send({{0, 0}, 0, i, {0, std::vector<std::uint8_t>(60, 6)}});
        battle.Run(0.05);
    }
    EXPECT_TRUE(withoutPass.Heard().empty());
    EXPECT_TRUE(withUsedPass.Heard().empty());
    EXPECT_EQ(battle.AgreedTicks(), battle.CommonTicks());
    EXPECT_GT(battle.CommonTicks(), 9 * 60U);
}

TEST_F(OnlineBattleTest, APlayerIsInOneBattleOnly)
{
    TestOnlineBattle battle;
    battle.Connect();
    battle.Run(10);
    const auto challenge = [&] { return battle.relay->StartBattle({.playerIds = {"cleo", "ada"}})[1]; };
    const std::uint32_t replaced = challenge();
    const Stranger elsewhere(battle, challenge());
    const Stranger nowhere(battle, replaced);
    battle.Run(1);
    EXPECT_TRUE(battle.games[0].isLost);
    EXPECT_FALSE(battle.games[1].isLost);
    EXPECT_FALSE(elsewhere.Heard().empty());
    EXPECT_TRUE(nowhere.Heard().empty());
}

TEST_F(OnlineBattleTest, APlayerSpeaksForHimselfOnly)
{
    TestOnlineBattle battle;
    const Stranger liar(battle, battle.passes[1]);
    const std::uint8_t ready = static_cast<std::uint8_t>(GameMessageCode::Ready);
    liar.driver->Send(liar.connection, Platform::Delivery::Reliable, {&ready, 1});
    battle.games[0].Connect(battle.relay->Port(), battle.passes[0]);
    battle.Run(7);
    liar.Heard();
    const std::vector<std::uint8_t> inputs(60, 6);
    const ClientGameInput lies[] = {
        {{0, 0}, 0, 0, {0, inputs}},      // inputs for the opponent's slot
        {{0, 0}, 1, 0, {1000, inputs}},   // skips a thousand inputs
        {{100000, 0}, 1, 0, {0, inputs}}, // acknowledges inputs that don't exist
    };
    for (const ClientGameInput& lie : lies)
        liar.Send(lie);
    battle.Run(0.05);
    EXPECT_EQ(liar.Heard()[GameMessageCode::ClientGameInputAck], 0);

    for (int i = 0; i < 1000; ++i)
        liar.Send({{0, 0}, 1, i, {0, {}}});
    battle.Run(0.05);
    EXPECT_EQ(liar.Heard()[GameMessageCode::ClientGameInputAck], 240) << "floods aren't answered in full";
}

} // namespace
} // namespace ZUB
