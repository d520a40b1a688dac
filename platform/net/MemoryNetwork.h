#pragma once

#include "platform/net/Network.h"

#include <map>

namespace Platform
{

// An in-memory network for tests, without latency or packet loss: wrap it in a PoorNetwork to add them. Addresses are
// ignored, only ports count. Its clock stands still until a test sets the time. Must outlive its drivers.
class MemoryNetwork final : public INetwork
{
public:
    double time = 0; // seconds

    std::unique_ptr<INetworkDriver> CreateDriver() override;
    double Now() const override { return time; }

private:
    class Driver;

    std::map<int, Driver*> _listeners; // by port
};

} // namespace Platform
