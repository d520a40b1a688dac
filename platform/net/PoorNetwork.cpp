#include "platform/net/PoorNetwork.h"

#include <algorithm>
#include <limits>
#include <map>

namespace Platform
{
namespace
{

// Delays and drops packets in one direction, for all connections of a driver.
class DelayQueue
{
public:
    explicit DelayQueue(const NetworkQuality& quality) : _quality(quality) {}

    void Add(NetworkEvent event, double now, Random& random)
    {
        const auto chance = [&random] { return random.Range(0, 1 << 20) / static_cast<double>(1 << 20); };
        double arrival = now + _quality.delay + _quality.jitter * chance();
        const bool isLost = chance() < _quality.loss;
        if (event.delivery == Delivery::Reliable)
        {
            // A lost reliable packet arrives later, as if resent after a timeout.
            if (isLost)
                arrival += 2 * (_quality.delay + _quality.jitter);
            arrival = _lastReliable = std::max(arrival, _lastReliable);
        }
        else if (isLost)
            return;
        _events.emplace(arrival, std::move(event)); // events with equal times keep their order
    }

    std::optional<NetworkEvent> Take(double now)
    {
        if (_events.empty() || _events.begin()->first > now)
            return std::nullopt;
        NetworkEvent event = std::move(_events.begin()->second);
        _events.erase(_events.begin());
        return event;
    }

private:
    const NetworkQuality _quality;
    std::multimap<double, NetworkEvent> _events; // by arrival time
    double _lastReliable = -std::numeric_limits<double>::infinity();
};

} // namespace

class PoorNetwork::Driver final : public INetworkDriver
{
public:
    Driver(INetwork& network, const NetworkQuality& quality, std::uint64_t seed)
        : _network(network), _driver(network.CreateDriver()), _outgoing(quality), _incoming(quality), _random(seed)
    {}

    bool Listen(int port, int mostConnections, PassCheck isValid) override
    {
        return _driver->Listen(port, mostConnections, std::move(isValid));
    }
    int ListeningPort() const override { return _driver->ListeningPort(); }
    ConnectionId Connect(const NetworkEndpoint& endpoint, std::uint32_t pass) override
    {
        return _driver->Connect(endpoint, pass);
    }
    void Disconnect(ConnectionId connection) override { _driver->Disconnect(connection); }

    void Send(ConnectionId connection, Delivery delivery, std::span<const std::uint8_t> data) override
    {
        _outgoing.Add(
            {NetworkEvent::Type::Data, connection, 0, delivery, {data.begin(), data.end()}}, _network.Now(), _random);
    }

    void Update(int timeoutMs) override
    {
        SendDue();
        _driver->Update(timeoutMs);
        while (auto event = _driver->NextEvent())
            _incoming.Add(std::move(*event), _network.Now(), _random);
    }
    void Flush() override
    {
        SendDue();
        _driver->Flush();
    }
    std::optional<NetworkEvent> NextEvent() override { return _incoming.Take(_network.Now()); }

private:
    void SendDue()
    {
        while (const auto event = _outgoing.Take(_network.Now()))
            _driver->Send(event->connection, event->delivery, event->data);
    }

    INetwork& _network;
    const std::unique_ptr<INetworkDriver> _driver;
    DelayQueue _outgoing;
    DelayQueue _incoming;
    Random _random;
};

std::unique_ptr<INetworkDriver> PoorNetwork::CreateDriver()
{
    return std::make_unique<Driver>(
        _network, _quality, static_cast<std::uint64_t>(_random.Range(0, std::numeric_limits<int>::max())));
}

} // namespace Platform
