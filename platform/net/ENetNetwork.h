#pragma once

#include "platform/net/Network.h"

namespace Platform
{

// The real network, over UDP.
class ENetNetwork final : public INetwork
{
public:
    std::unique_ptr<INetworkDriver> CreateDriver() override;
    double Now() const override;
};

} // namespace Platform
