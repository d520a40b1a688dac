#pragma once

#include "services/Device.h"

#include <optional>

namespace ZUB
{

// Reads a random secret from a file that only this user can read, or creates it the first time. If the file is damaged,
// a copy beside it is used. Throws and logs if neither can be read, because a new secret would lose the player's
// account.
std::string ReadOrMakeSecret(const std::string& path);

// A device whose identity is stored in a folder, so that one machine can simulate several devices.
class LocalDevice final : public IDevice
{
public:
    explicit LocalDevice(std::string folder) : _folder(std::move(folder)) {}

    std::string Model() const override;
    std::string OperatingSystem() const override;
    std::string UniqueId() override { return ReadOrMakeSecret(_folder + "/identity"); }

private:
    std::string _folder;
};

} // namespace ZUB
