// Connections between clients and servers. Not thread-safe: a driver belongs to the thread that updates it.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Platform
{

struct NetworkEndpoint
{
    std::string address; // numeric IPv4, as a DNS lookup would block the frame
    int port = 0;
};

enum class Delivery
{
    Unreliable, // may be lost, reordered or duplicated
    // Resent until it arrives, and delivered in order. For a few messages a second only: a real network gives up a
    // connection when 100 messages wait for a lost one.
    Reliable,
};

using ConnectionId = std::uint32_t; // never 0, and never used again by the same driver

struct NetworkEvent
{
    enum class Type
    {
        Connected,
        Disconnected, // by the peer, or because the peer couldn't be reached
        Data,
    };

    Type type = Type::Data;
    ConnectionId connection = 0;
    std::uint32_t pass = 0; // in a server's Connected events: the pass that the client gave to Connect
    Delivery delivery = Delivery::Reliable;
    std::vector<std::uint8_t> data;
};

// A client or, after Listen, a server. Over a real network, a client has only one connection at a time.
// Destroying a driver doesn't notify the peers: disconnect first.
class INetworkDriver
{
public:
    virtual ~INetworkDriver() = default;

    // Whether a pass, the number that a client connects with, is valid. Without this check, every pass is.
    using PassCheck = std::function<bool(std::uint32_t pass)>;
    // Accepts connections; port 0 picks a free port. False if the port is taken. So that nobody can use up all
    // connections, a real network gives a single address at most a quarter of them, and drops half-open connections
    // if their pass is invalid or was sent again by a newer connection.
    virtual bool Listen(int port, int mostConnections, PassCheck isValid = {}) = 0;
    virtual int ListeningPort() const = 0;

    // Starts connecting. A Connected or Disconnected event follows.
    virtual ConnectionId Connect(const NetworkEndpoint& endpoint, std::uint32_t pass) = 0;
    // Notifies the peer if it can be reached. This side gets no Disconnected event.
    virtual void Disconnect(ConnectionId connection) = 0;

    // Does nothing if the connection isn't open. Unreliable data must fit into a datagram: stay below 1200 bytes.
    virtual void Send(ConnectionId connection, Delivery delivery, std::span<const std::uint8_t> data) = 0;

    // Sends and receives. Blocks for up to this many milliseconds until data arrives.
    virtual void Update(int timeoutMs = 0) = 0;
    virtual void Flush() = 0; // sends queued data at once, without receiving
    virtual std::optional<NetworkEvent> NextEvent() = 0;
};

class INetwork
{
public:
    virtual ~INetwork() = default;

    virtual std::unique_ptr<INetworkDriver> CreateDriver() = 0;
    // The clock for timeouts, in seconds.
    virtual double Now() const = 0;
};

} // namespace Platform
