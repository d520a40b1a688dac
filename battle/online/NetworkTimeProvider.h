#pragma once

#include "battle/runtime/BattleDrivers.h"
#include "platform/container/Inject.h"
#include "platform/net/Network.h"

namespace ZUB
{

// For online battles, which can't be paused: the network's clock instead of game time.
class NetworkTimeProvider final : public ITimeProvider
{
public:
    using Dependencies = Platform::Inject<Platform::INetwork>;
    // The network must outlive this.
    explicit NetworkTimeProvider(const Platform::INetwork& network) : _network(network), _startTime(network.Now()) {}

    float GetTime() const override { return static_cast<float>(_network.Now() - _startTime); }

private:
    const Platform::INetwork& _network;
    const double _startTime;
};

} // namespace ZUB
