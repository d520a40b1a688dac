#include "battle/online/GameServer.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace ZUB
{

using Platform::ConnectionId;
using Platform::Delivery;
using Platform::NetworkEvent;

constexpr int k_maxConnections = 500;

bool GameServer::Connect(int port, Platform::INetworkDriver::PassCheck isValid)
{
    if (_driver->Listen(port, k_maxConnections, std::move(isValid)))
        return true;
    Platform::Log::Error(Platform::Format("Failed to bind to port {0}", port));
    return false;
}

void GameServer::Send(
    ConnectionId connection, Delivery delivery, GameMessageCode code, const DataStreamProvider& payload)
{
    _writer.Clear();
    _writer.Byte(static_cast<std::uint8_t>(code));
    if (payload)
        payload(_writer);
    _driver->Send(connection, delivery, _writer.Written());
}

void GameServer::SendReliableMessage(ConnectionId connection, GameMessageCode code, const DataStreamProvider& payload)
{
    Send(connection, Delivery::Reliable, code, payload);
}

void GameServer::SendMessage(ConnectionId connection, GameMessageCode code, const DataStreamProvider& payload)
{
    Send(connection, Delivery::Unreliable, code, payload);
}

void GameServer::Disconnect(ConnectionId connection)
{
    std::erase(_connections, connection);
    _driver->Disconnect(connection);
}

void GameServer::Service(IGameServerHandler& handler)
{
    while (const auto event = _driver->NextEvent())
        switch (event->type)
        {
        case NetworkEvent::Type::Connected:
            _connections.push_back(event->connection);
            handler.OnClientConnected(*this, event->connection, event->pass);
            break;
        case NetworkEvent::Type::Disconnected:
            std::erase(_connections, event->connection);
            handler.OnClientDisconnected(*this, event->connection);
            break;
        case NetworkEvent::Type::Data:
            Platform::PacketReader reader(event->data);
            const auto code = static_cast<GameMessageCode>(reader.Byte());
            handler.OnDataEvent(*this, event->connection, code, reader);
            break;
        }
}

void GameServer::Dispose()
{
    for (const ConnectionId connection : std::exchange(_connections, {}))
        _driver->Disconnect(connection);
}

} // namespace ZUB
