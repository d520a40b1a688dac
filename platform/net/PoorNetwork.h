#pragma once

#include "platform/base/Random.h"
#include "platform/net/Network.h"

namespace Platform
{

struct NetworkQuality
{
    double delay = 0;  // seconds, each way
    double jitter = 0; // up to this many seconds more
    double loss = 0;   // 0 to 1
};

// Another network, as it is on a train. Both ways are spoiled, so one end that uses it is enough. What is reliable
// comes later instead of never. The other network must outlive this.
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
    Random _random; // of the drivers' seeds
};

} // namespace Platform
