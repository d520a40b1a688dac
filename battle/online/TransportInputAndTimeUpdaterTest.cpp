#include "battle/online/TransportInputAndTimeUpdater.h"

#include "battle/content/BattleSettings.h"
#include "battle/online/NetworkTimeProvider.h"
#include "battle/runtime/ClientServerPlayerInputs.h"
#include "platform/base/LogCapture.h"
#include "platform/frame/FrameLoop.h"
#include "platform/net/MemoryNetwork.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct AnyPass final : IBattlePasses
{
    Platform::Task<BattlePass> GetPass(Platform::CancellationToken /*token*/) override
    {
        return Platform::Task<BattlePass>::FromResult({"", 1});
    }
};

struct TransportInputAndTimeUpdaterTest : testing::Test
{
    TransportInputAndTimeUpdaterTest()
    {
        server->Listen(9000, 1);
        client.Connect({"", 9000});
    }

    int Frame(double seconds = 1.0 / 60)
    {
        network.time += seconds;
        frames.Step(seconds);
        const int frame = updater.UpdateAndGetAdjustedTime().frame;
        updater.SendMessages();
        return frame;
    }

    // Answers every input message with its arrival time, by a server clock that starts the battle at `start`.
    void Acknowledge(double start)
    {
        while (const auto event = server->NextEvent())
        {
            Platform::PacketReader reader(event->data);
            if (reader.Byte() != static_cast<std::uint8_t>(GameMessageCode::ClientGameInput))
                continue;
            Platform::PacketWriter writer;
            writer.Byte(static_cast<std::uint8_t>(GameMessageCode::ClientGameInputAck));
            const auto arrival = static_cast<float>(network.time - start);
            ClientGameInputAck{ClientGameInput::Read(reader)->messageId, arrival}.Write(writer);
            server->Send(event->connection, Platform::Delivery::Unreliable, writer.Written());
        }
    }

    Platform::Log::Capture log;
    Platform::MemoryNetwork network;
    std::unique_ptr<Platform::INetworkDriver> server = network.CreateDriver();
    AnyPass pass;
    GameClient client{network, pass};
    NetworkTimeProvider time{network};
    ClientServerBattleInputs inputs;
    Platform::FrameLoop frames;
    TransportInputAndTimeUpdater updater{time, inputs, client, BattleLocalSettings{0}, frames};
};

TEST_F(TransportInputAndTimeUpdaterTest, BattleStartsOnlyWithTheServer_AndGoesOnWhileItIsSilent)
{
    EXPECT_LT(Frame(20), 0) << "loading took long, and the server hasn't answered yet";

    const double start = network.time + 1;
    int frame = Frame();
    for (; network.time < start + 1; frame = Frame())
        Acknowledge(start);
    EXPECT_NEAR(frame, 60, 2);

    for (int i = 0; i < 180; ++i)
    {
        const int next = Frame();
        EXPECT_GE(next, frame);
        frame = next;
    }
    EXPECT_NEAR(frame, 240, 4);
}

} // namespace
} // namespace ZUB
