#pragma once

#include "battle/online/GameMessages.h"
#include "platform/base/Disposable.h"
#include "platform/net/Network.h"
#include "platform/net/Packet.h"

#include <functional>

namespace ZUB
{

class GameServer;

class IGameServerHandler
{
public:
    // `pass` is what the client sent when it connected.
    virtual void OnClientConnected(GameServer& server, Platform::ConnectionId connection, std::uint32_t pass) = 0;
    virtual void OnClientDisconnected(GameServer& server, Platform::ConnectionId connection) = 0;
    // `reader` is positioned after the message's code.
    virtual void OnDataEvent(
        GameServer& server, Platform::ConnectionId connection, GameMessageCode code,
        Platform::PacketReader& reader) = 0;

protected:
    ~IGameServerHandler() = default;
};

// The server's end of the connections to all GameClients.
class GameServer final : public Platform::IDisposable
{
public:
    using DataStreamProvider = std::function<void(Platform::PacketWriter&)>;

    explicit GameServer(Platform::INetwork& network) : _driver(network.CreateDriver()) {}
    ~GameServer() override { Dispose(); }
    GameServer(const GameServer&) = delete;
    GameServer& operator=(const GameServer&) = delete;

    // Listens on the port, or on any free one for port 0. Returns false if the port is in use. Clients without a valid
    // pass may be disconnected before the handler hears of them.
    bool Connect(int port, Platform::INetworkDriver::PassCheck isValid = {});
    int Port() const { return _driver->ListeningPort(); }

    // Messages are dropped if the connection isn't open.
    void SendReliableMessage(
        Platform::ConnectionId connection, GameMessageCode code, const DataStreamProvider& payload = {});
    void SendMessage(Platform::ConnectionId connection, GameMessageCode code, const DataStreamProvider& payload = {});
    void Disconnect(Platform::ConnectionId connection);

    // Receives and sends packets. Waits up to `timeout` milliseconds for a packet to arrive.
    void Receive(int timeout) { _driver->Update(timeout); }
    // Passes everything that was received to the handler.
    void Service(IGameServerHandler& handler);
    void FlushSend() { _driver->Flush(); }

    // Disconnects all clients.
    void Dispose() override;

private:
    void Send(
        Platform::ConnectionId connection, Platform::Delivery delivery, GameMessageCode code,
        const DataStreamProvider& payload);

    const std::unique_ptr<Platform::INetworkDriver> _driver;
    std::vector<Platform::ConnectionId> _connections;
    Platform::PacketWriter _writer;
};

} // namespace ZUB
