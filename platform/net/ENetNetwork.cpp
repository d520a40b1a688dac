#include "platform/net/ENetNetwork.h"

#include <enet/enet.h>

#include <chrono>
#include <cstdlib>
#include <deque>
#include <stdexcept>
#include <unordered_map>

namespace Platform
{
namespace
{

constexpr int k_channels = 1;
constexpr enet_uint32 k_firstRoundTrip = 80; // ms; with the default, 500, a lost first packet is resent too late

constexpr std::size_t k_largestPacket = std::size_t{64} << 10; // bytes; also the most that a connection may buffer

// Long, because a client doesn't respond while it loads. Callers that expect responses have timeouts of their own.
constexpr enet_uint32 k_timeout = 45000; // ms

class Library
{
public:
    Library()
    {
        if (enet_initialize() != 0)
            throw std::runtime_error("The network can't be used.");
    }
    ~Library() { enet_deinitialize(); }
};

// Keeps ENet's time on the steady clock. ENet would use the system clock, and changing that would time out all
// connections.
void FollowSteadyClock()
{
    using namespace std::chrono;
    // Rounding errors are left alone: turning the time back even slightly makes ENet ignore responses.
    constexpr int k_tolerance = 50; // ms
    const auto now = duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
    const auto time = static_cast<enet_uint32>(now);
    if (std::abs(static_cast<std::int32_t>(enet_time_get() - time)) > k_tolerance)
        enet_time_set(time);
}

// Drops all packets from a peer that has sent many messages ahead of a missing one. ENet keeps all of these messages,
// and searches them for each further one, so a single peer could use up the memory and the processor. The missing
// message is dropped, too, so the connection ends by its timeout.
int ENET_CALLBACK DropFlood(ENetHost* host, ENetEvent* /*event*/)
{
    constexpr std::size_t k_maxWaiting = 100; // messages
    const std::size_t id = (host->receivedData[0] << 8 | host->receivedData[1]) & ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (id >= host->peerCount)
        return 0; // not connected yet
    const ENetPeer& peer = host->peers[id];
    std::size_t waiting = 0;
    for (ENetChannel& channel : std::span(peer.channels, peer.channelCount))
        waiting +=
            enet_list_size(&channel.incomingReliableCommands) + enet_list_size(&channel.incomingUnreliableCommands);
    return waiting > k_maxWaiting ? 1 : 0;
}

ConnectionId IdOf(const ENetPeer& peer) { return *static_cast<const ConnectionId*>(peer.data); }

class Driver final : public INetworkDriver
{
public:
    ~Driver() override
    {
        if (_host)
            enet_host_destroy(_host);
    }

    bool Listen(int port, int mostConnections, PassCheck isValid) override
    {
        const ENetAddress address{ENET_HOST_ANY, static_cast<enet_uint16>(port)};
        if (_host || !Open(&address, mostConnections))
            return false;
        _host->duplicatePeers = static_cast<std::size_t>((mostConnections + 3) / 4);
        _isValid = std::move(isValid);
        return true;
    }
    int ListeningPort() const override { return _host ? _host->address.port : 0; }

    ConnectionId Connect(const NetworkEndpoint& endpoint, std::uint32_t pass) override
    {
        const ConnectionId id = ++_lastConnection;
        ENetAddress address{0, static_cast<enet_uint16>(endpoint.port)};
        ENetPeer* peer = nullptr;
        if (enet_address_set_host_ip(&address, endpoint.address.c_str()) == 0 && (_host || Open(nullptr, 1)))
            peer = enet_host_connect(_host, &address, k_channels, pass);
        if (peer)
            Add(*peer, id);
        else
            _events.push_back({NetworkEvent::Type::Disconnected, id});
        return id;
    }

    void Disconnect(ConnectionId connection) override
    {
        const auto found = _peers.find(connection);
        if (found == _peers.end())
            return;
        found->second->data = nullptr;
        enet_peer_disconnect_now(found->second, 0);
        _peers.erase(found);
    }

    void Send(ConnectionId connection, Delivery delivery, std::span<const std::uint8_t> data) override
    {
        const auto found = _peers.find(connection);
        if (found == _peers.end())
            return;
        // Unsequenced, because ENet drops a sequenced packet when a later one overtakes it.
        const auto flag = delivery == Delivery::Reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNSEQUENCED;
        ENetPacket* packet = enet_packet_create(data.data(), data.size(), flag);
        if (packet && enet_peer_send(found->second, 0, packet) != 0)
            enet_packet_destroy(packet);
    }

    void Update(int timeoutMs) override
    {
        if (!_host)
            return;
        enet_uint32 condition = ENET_SOCKET_WAIT_RECEIVE;
        if (timeoutMs > 0)
            enet_socket_wait(_host->socket, &condition, static_cast<enet_uint32>(timeoutMs));
        FollowSteadyClock();
        // Passes null, because ENet would iterate over all peers again for each event that it returns here.
        enet_host_service(_host, nullptr, 0);
        DropIntruders();
        ENetEvent event;
        while (enet_host_check_events(_host, &event) > 0)
            Take(event);
    }
    void Flush() override
    {
        if (!_host)
            return;
        FollowSteadyClock();
        enet_host_flush(_host);
    }

    std::optional<NetworkEvent> NextEvent() override
    {
        if (_events.empty())
            return std::nullopt;
        NetworkEvent event = std::move(_events.front());
        _events.pop_front();
        return event;
    }

private:
    bool Open(const ENetAddress* address, int mostConnections)
    {
        _host = enet_host_create(address, static_cast<std::size_t>(mostConnections), k_channels, 0, 0);
        if (!_host)
            return false;
        _host->maximumPacketSize = _host->maximumWaitingData = k_largestPacket;
        _host->intercept = &DropFlood;
        if (address) // reads the port that the system has picked
            enet_socket_get_address(_host->socket, &_host->address);
        return true;
    }

    // Drops half-open connections with an invalid pass (see PassCheck), which take up room until the handshake times
    // out. Of those with the same valid pass, only the latest stays, because the client has given up the others.
    void DropIntruders()
    {
        std::unordered_map<std::uint32_t, ENetPeer*> latest;
        for (ENetPeer& peer : std::span(_host->peers, _isValid ? _host->peerCount : 0))
        {
            if (peer.state != ENET_PEER_STATE_ACKNOWLEDGING_CONNECT)
                continue;
            const std::uint32_t pass = peer.eventData;
            ENetPeer* dropped = &peer;
            if (_isValid(pass))
            {
                ENetPeer*& kept = latest[pass];
                const auto former = _halfOpen.find(pass);
                const bool isNew = former == _halfOpen.end() || former->second != &peer;
                if (isNew || !kept)
                    dropped = std::exchange(kept, &peer);
            }
            if (dropped)
                enet_peer_disconnect_now(dropped, 0);
        }
        _halfOpen = std::move(latest);
    }

    void Add(ENetPeer& peer, ConnectionId id)
    {
        peer.data = const_cast<ConnectionId*>(&_peers.emplace(id, &peer).first->first);
        peer.roundTripTime = k_firstRoundTrip;
        enet_peer_timeout(&peer, 0, k_timeout, k_timeout);
    }

    void Take(const ENetEvent& event)
    {
        ENetPeer& peer = *event.peer;
        switch (event.type)
        {
        case ENET_EVENT_TYPE_CONNECT:
            if (!peer.data)
                Add(peer, ++_lastConnection);
            // Ignores the MTU that the peer asked for. ENet sends longer messages reliably, and keeps them until they
            // are acknowledged, so a single peer could use up the memory and the processor.
            peer.mtu = _host->mtu;
            // Turns off ENet's throttle, which drops more and more unreliable packets while the round-trip time grows.
            enet_peer_throttle_configure(
                &peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_ACCELERATION, 0);
            _events.push_back({NetworkEvent::Type::Connected, IdOf(peer), event.data});
            break;
        case ENET_EVENT_TYPE_DISCONNECT:
            _events.push_back({NetworkEvent::Type::Disconnected, IdOf(peer)});
            _peers.erase(IdOf(peer));
            peer.data = nullptr;
            break;
        case ENET_EVENT_TYPE_RECEIVE: {
            const ENetPacket& packet = *event.packet;
            const bool isReliable = (packet.flags & ENET_PACKET_FLAG_RELIABLE) != 0;
            _events.push_back(
                {NetworkEvent::Type::Data,
                 IdOf(peer),
                 0,
                 isReliable ? Delivery::Reliable : Delivery::Unreliable,
                 {packet.data, packet.data + packet.dataLength}});
            enet_packet_destroy(event.packet);
            break;
        }
        case ENET_EVENT_TYPE_NONE:
            break;
        }
    }

    const Library _library;
    ENetHost* _host = nullptr;
    PassCheck _isValid;                                     // null if every pass is valid
    std::unordered_map<std::uint32_t, ENetPeer*> _halfOpen; // by pass, as of the last update
    ConnectionId _lastConnection = 0;
    std::unordered_map<ConnectionId, ENetPeer*> _peers;
    std::deque<NetworkEvent> _events;
};

} // namespace

std::unique_ptr<INetworkDriver> ENetNetwork::CreateDriver() { return std::make_unique<Driver>(); }

double ENetNetwork::Now() const
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace Platform
