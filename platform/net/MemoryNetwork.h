#pragma once

#include "platform/net/Network.h"

#include <map>

namespace Platform
{

// A network inside the program, for tests. Nothing is lost on it, and everything arrives at once: a PoorNetwork above
// it changes that. All addresses lead to it, and its clock stands still until it is moved. Must outlive its drivers.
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
