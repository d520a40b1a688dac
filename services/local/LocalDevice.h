#pragma once

#include "services/Device.h"

#include <optional>

namespace ZUB
{

// A random secret in a file that only its owner can read, made when there is none yet. A copy beside it helps when it
// is damaged. Throws and logs, with the file's name, when neither can be read: whoever made up another one would lose
// the player's account.
std::string ReadOrMakeSecret(const std::string& path);

// This machine, or one of several that it plays: each folder is a device of its own.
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
