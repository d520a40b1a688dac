#include "platform/net/MemoryNetwork.h"

#include <deque>
#include <utility>

namespace Platform
{

class MemoryNetwork::Driver final : public INetworkDriver
{
public:
    explicit Driver(MemoryNetwork& network) : _network(network) {}
    Driver(const Driver&) = delete;
    Driver& operator=(const Driver&) = delete;

    ~Driver() override
    {
        if (_port != 0)
            _network._listeners.erase(_port);
        for (const auto& [id, end] : _connections)
            if (end.driver)
                end.driver->_connections.at(end.connection).driver = nullptr;
    }

    bool Listen(int port, int /*mostConnections*/, PassCheck /*isValid*/) override
    {
        if (port == 0)
            port = _network._listeners.empty() ? 1024 : _network._listeners.rbegin()->first + 1;
        if (!_network._listeners.emplace(port, this).second)
            return false;
        _port = port;
        return true;
    }
    int ListeningPort() const override { return _port; }

    ConnectionId Connect(const NetworkEndpoint& endpoint, std::uint32_t pass) override
    {
        const ConnectionId id = ++_lastConnection;
        const auto listener = _network._listeners.find(endpoint.port);
        if (listener == _network._listeners.end())
        {
            _events.push_back({NetworkEvent::Type::Disconnected, id});
            return id;
        }
        Driver& other = *listener->second;
        const ConnectionId otherId = ++other._lastConnection;
        _connections.emplace(id, End{&other, otherId});
        other._connections.emplace(otherId, End{this, id});
        _events.push_back({NetworkEvent::Type::Connected, id});
        other._events.push_back({NetworkEvent::Type::Connected, otherId, pass});
        return id;
    }

    void Disconnect(ConnectionId connection) override
    {
        const auto found = _connections.find(connection);
        if (found == _connections.end())
            return;
        if (const auto [other, otherId] = found->second; other)
        {
            other->_connections.erase(otherId);
            other->_events.push_back({NetworkEvent::Type::Disconnected, otherId});
        }
        _connections.erase(found);
    }

    void Send(ConnectionId connection, Delivery delivery, std::span<const std::uint8_t> data) override
    {
        const auto found = _connections.find(connection);
        if (found == _connections.end() || !found->second.driver)
            return;
        const auto [other, otherId] = found->second;
        other->_events.push_back({NetworkEvent::Type::Data, otherId, 0, delivery, {data.begin(), data.end()}});
    }

    void Update(int /*timeoutMs*/) override {}
    void Flush() override {}

    std::optional<NetworkEvent> NextEvent() override
    {
        if (_events.empty())
            return std::nullopt;
        NetworkEvent event = std::move(_events.front());
        _events.pop_front();
        return event;
    }

private:
    struct End
    {
        Driver* driver = nullptr; // null if it was destroyed without disconnecting
        ConnectionId connection = 0;
    };

    MemoryNetwork& _network;
    int _port = 0;
    ConnectionId _lastConnection = 0;
    std::map<ConnectionId, End> _connections;
    std::deque<NetworkEvent> _events;
};

std::unique_ptr<INetworkDriver> MemoryNetwork::CreateDriver() { return std::make_unique<Driver>(*this); }

} // namespace Platform
