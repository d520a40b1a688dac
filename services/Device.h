#pragma once

#include <string>

namespace ZUB
{

// The device that the game runs on.
class IDevice
{
public:
    virtual ~IDevice() = default;
    virtual std::string Model() const = 0;
    virtual std::string OperatingSystem() const = 0;
    // A secret that authenticates the player with the backend, the same at every start. Throws if it can't be read.
    virtual std::string UniqueId() = 0;
};

} // namespace ZUB
