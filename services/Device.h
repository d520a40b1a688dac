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
    // Proves the player to the backend: a secret. The same at every start. Throws when it can't be told.
    virtual std::string UniqueId() = 0;
};

} // namespace ZUB
