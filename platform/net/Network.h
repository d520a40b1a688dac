// Connections between games and servers. Everything belongs to the thread that updates the driver.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Platform
{

struct NetworkEndpoint
{
    std::string address; // IPv4, in numbers: no name is looked up while a frame waits
    int port = 0;
};

enum class Delivery
{
    Unreliable, // may be lost, overtake others or come twice
    Reliable,   // comes, and in the order of sending
};

using ConnectionId = std::uint32_t; // never 0, and never used again by the same driver

struct NetworkEvent
{
    enum class Type
    {
        Connected,
        Disconnected, // by the other side, or because it couldn't be reached
        Data,
    };

    Type type = Type::Data;
    ConnectionId connection = 0;
    std::uint32_t pass = 0; // Connected, where somebody has listened: what the caller showed
    Delivery delivery = Delivery::Reliable;
    std::vector<std::uint8_t> data;
};

// One end of any number of connections. When it ends, the other sides hear nothing: disconnect first.
class INetworkDriver
{
public:
    virtual ~INetworkDriver() = default;

    // For connections from elsewhere; port 0 takes any. False if the port is taken. Over a real network, one address
    // gets no more than half of the connections, so that nobody can shut all others out.
    virtual bool Listen(int port, int mostConnections) = 0;
    virtual int ListeningPort() const = 0;

    // Begins to connect. The event tells how it went.
    virtual ConnectionId Connect(const NetworkEndpoint& endpoint, std::uint32_t pass) = 0;
    // Tells the other side, if it can be told. No event follows here.
    virtual void Disconnect(ConnectionId connection) = 0;

    // Nothing happens where the connection isn't open. What is unreliable must fit into a datagram: stay below
    // 1200 bytes.
    virtual void Send(ConnectionId connection, Delivery delivery, std::span<const std::uint8_t> data) = 0;

    // Sends and receives. Waits up to that many milliseconds for something to come.
    virtual void Update(int patience = 0) = 0;
    virtual void Flush() = 0; // sends only
    virtual std::optional<NetworkEvent> NextEvent() = 0;
};

class INetwork
{
public:
    virtual ~INetwork() = default;

    virtual std::unique_ptr<INetworkDriver> CreateDriver() = 0;
    // The clock that waiting for the others goes by, in seconds.
    virtual double Now() const = 0;
};

} // namespace Platform
