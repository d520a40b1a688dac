#pragma once

#include "platform/base/Random.h"
#include "platform/net/Network.h"

namespace Platform
{

struct NetworkQuality
{
    double delay = 0;  // latency in seconds, each way
    double jitter = 0; // seconds of random extra latency, at most
    double loss = 0;   // probability that a packet is lost, 0 to 1
};

// Adds latency, jitter and packet loss to another network. Affects both directions, so only one end of a connection
// needs it. Lost reliable packets arrive late, as if resent. The other network must outlive this object.
class PoorNetwork final : public INetwork
{
public:
    PoorNetwork(INetwork& network, const NetworkQuality& quality) : _network(network), _quality(quality) {}
    PoorNetwork(INetwork& network, const NetworkQuality& quality, std::uint64_t seed)
        : _network(network), _quality(quality), _random(seed)
    {}

    std::unique_ptr<INetworkDriver> CreateDriver() override;
    double Now() const override { return _network.Now(); }

private:
    class Driver;

    INetwork& _network;
    const NetworkQuality _quality;
    Random _random; // generates a seed for each driver
};

} // namespace Platform
