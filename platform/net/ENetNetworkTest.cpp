#include "platform/net/ENetNetwork.h"

#include "platform/base/Random.h"
#include "platform/base/WaitFor.h"

#include <enet/enet.h>
#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Platform
{
namespace
{

struct ENetNetworkTest : testing::Test
{
    // Updates both drivers until the first one has an event.
    static NetworkEvent Next(INetworkDriver& driver, INetworkDriver& other)
    {
        std::optional<NetworkEvent> event;
        WaitFor(
            "an event", [&] { return (event = driver.NextEvent()).has_value(); },
            [&] {
                other.Update();
                driver.Update(1);
            });
        return *event;
    }

    ENetNetwork network;
    const std::unique_ptr<INetworkDriver> server = network.CreateDriver();
    const std::unique_ptr<INetworkDriver> client = network.CreateDriver();
};

TEST_F(ENetNetworkTest, CarriesAConversation)
{
    ASSERT_TRUE(server->Listen(0, 10));
    const ConnectionId connection = client->Connect({"127.0.0.1", server->ListeningPort()}, 0xFFFFFFFE);
    const NetworkEvent arrival = Next(*server, *client);
    EXPECT_EQ(arrival.type, NetworkEvent::Type::Connected);
    EXPECT_EQ(arrival.pass, 0xFFFFFFFE);
    EXPECT_EQ(Next(*client, *server).type, NetworkEvent::Type::Connected);

    const std::vector<std::uint8_t> hello{1, 2, 3};
    for (const Delivery delivery : {Delivery::Reliable, Delivery::Unreliable})
    {
        client->Send(connection, delivery, hello);
        const NetworkEvent event = Next(*server, *client);
        EXPECT_EQ(event.connection, arrival.connection);
        EXPECT_EQ(event.delivery, delivery);
        EXPECT_EQ(event.data, hello);
    }
    server->Disconnect(arrival.connection);
    EXPECT_EQ(Next(*client, *server).type, NetworkEvent::Type::Disconnected);
    client->Send(connection, Delivery::Reliable, hello); // ignored, because the connection is closed
}

TEST_F(ENetNetworkTest, SettingTheSystemClockEndsNoConnection)
{
    ASSERT_TRUE(server->Listen(0, 10));
    const ConnectionId connection = client->Connect({"127.0.0.1", server->ListeningPort()}, 0);
    Next(*server, *client);
    Next(*client, *server);
    client->Send(connection, Delivery::Reliable, std::vector<std::uint8_t>{1});
    client->Flush();
    enet_time_set(enet_time_get() + 60'000); // what ENet sees when the system clock is set
    client->Update();
    EXPECT_FALSE(client->NextEvent());
}

TEST_F(ENetNetworkTest, TellsWhatCantBeReached)
{
    ASSERT_TRUE(server->Listen(0, 10));
    EXPECT_FALSE(client->Listen(server->ListeningPort(), 10));
    const ConnectionId connection = client->Connect({"not an address", 1}, 0);
    const auto event = client->NextEvent();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->type, NetworkEvent::Type::Disconnected);
    EXPECT_EQ(event->connection, connection);
}

TEST_F(ENetNetworkTest, OneAddressGetsAQuarterOfTheConnections)
{
    ASSERT_TRUE(server->Listen(0, 8));
    const auto second = network.CreateDriver();
    const auto third = network.CreateDriver();
    for (INetworkDriver* const driver : {client.get(), second.get()})
    {
        driver->Connect({"127.0.0.1", server->ListeningPort()}, 0);
        EXPECT_EQ(Next(*server, *driver).type, NetworkEvent::Type::Connected);
    }
    third->Connect({"127.0.0.1", server->ListeningPort()}, 0);
    for (int i = 0; i < 100; i++)
    {
        third->Update();
        server->Update(1);
    }
    EXPECT_FALSE(server->NextEvent());
}

TEST_F(ENetNetworkTest, HalfOpenConnectionsTakeOnePlaceForEachValidPass)
{
    ASSERT_TRUE(server->Listen(0, 8, [](std::uint32_t pass) { return pass < 3; })); // two connections per address
    std::vector<std::unique_ptr<INetworkDriver>> strangers;
    for (const std::uint32_t pass : {3, 1, 1, 4})
    {
        strangers.push_back(network.CreateDriver());
        strangers.back()->Connect({"127.0.0.1", server->ListeningPort()}, pass);
        strangers.back()->Flush(); // sends the first packet, and never answers
        server->Update(100);
    }
    // Pass 1 belongs to a half-open connection, too, as after a first attempt that got lost.
    for (const std::uint32_t pass : {2, 1})
    {
        const auto player = network.CreateDriver();
        player->Connect({"127.0.0.1", server->ListeningPort()}, pass);
        std::optional<NetworkEvent> arrival;
        for (int i = 0; i < 1000 && !arrival; i++) // at most a second, too short for half-open connections to time out
        {
            player->Update();
            server->Update(1);
            arrival = server->NextEvent();
        }
        ASSERT_TRUE(arrival);
        EXPECT_EQ(arrival->pass, pass);
        server->Disconnect(arrival->connection);
    }
}

TEST_F(ENetNetworkTest, APeerCantPileUpMessages)
{
    ASSERT_TRUE(server->Listen(0, 10));
    const std::unique_ptr<ENetHost, decltype(&enet_host_destroy)> host(
        enet_host_create(nullptr, 1, 1, 0, 0), &enet_host_destroy);
    ENetAddress address{.port = static_cast<enet_uint16>(server->ListeningPort())};
    enet_address_set_host_ip(&address, "127.0.0.1");
    host->peers[0].mtu = ENET_PROTOCOL_MINIMUM_MTU;
    ENetPeer* const peer = enet_host_connect(host.get(), &address, 1, 0);
    ENetEvent event{};
    const auto exchange = [&] {
        enet_host_service(host.get(), &event, 0);
        server->Update(1);
    };
    std::optional<NetworkEvent> arrival;
    WaitFor("the connection", [&] { return (arrival = server->NextEvent()).has_value(); }, exchange);

    // A message longer than the peer's MTU stays unreliable, so the server needn't keep it until it is acknowledged.
    server->Send(arrival->connection, Delivery::Unreliable, std::vector<std::uint8_t>(1000));
    WaitFor("the message", [&] { return event.type == ENET_EVENT_TYPE_RECEIVE; }, exchange);
    EXPECT_EQ(event.packet->flags & ENET_PACKET_FLAG_RELIABLE, 0U);
    enet_packet_destroy(event.packet);

    // The server ignores a peer that has sent many messages ahead of a missing one.
    const auto send = [&] {
        enet_peer_send(peer, 0, enet_packet_create("", 1, ENET_PACKET_FLAG_RELIABLE));
        exchange();
    };
    enet_uint16& lastNumber = peer->channels[0].outgoingReliableSequenceNumber;
    lastNumber = 1; // skips the first message
    for (int i = 0; i < 300; i++)
        send();
    lastNumber = 0;
    send();
    for (int i = 0; i < 100; i++)
        exchange();
    EXPECT_FALSE(server->NextEvent());
}

TEST_F(ENetNetworkTest, GetsOverRandomBytes)
{
    ASSERT_TRUE(server->Listen(0, 10));
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(server->ListeningPort()))};
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int stranger = ::socket(AF_INET, SOCK_DGRAM, 0);
    Random random(1);
    for (int i = 0; i < 2000; i++)
    {
        std::vector<std::uint8_t> bytes(static_cast<std::size_t>(random.Range(0, 200)));
        for (std::uint8_t& byte : bytes)
            byte = static_cast<std::uint8_t>(random.Range(0, 256));
        ::sendto(stranger, bytes.data(), bytes.size(), 0, reinterpret_cast<const sockaddr*>(&address), sizeof address);
        server->Update();
    }
    ::close(stranger);
    EXPECT_FALSE(server->NextEvent());
    client->Connect({"127.0.0.1", server->ListeningPort()}, 0);
    EXPECT_EQ(Next(*server, *client).type, NetworkEvent::Type::Connected);
}

} // namespace
} // namespace Platform
