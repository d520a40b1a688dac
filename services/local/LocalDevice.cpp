#include "services/local/LocalDevice.h"

#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "services/local/Texts.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>
#include <sys/utsname.h>

namespace ZUB
{
namespace
{

constexpr std::size_t k_secretSize = 32;

utsname SystemName()
{
    utsname name{};
    uname(&name);
    return name;
}

std::string ReadSecret(const std::string& path)
{
    auto secret = Platform::ReadFile(path, k_secretSize + 1);
    if (secret.ends_with('\n'))
        secret.pop_back();
    const auto isDigit = [](char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f'); };
    if (secret.size() != k_secretSize || !std::ranges::all_of(secret, isDigit))
        throw std::runtime_error(path + ": isn't an identity");
    return secret;
}

} // namespace

std::string ReadOrMakeSecret(const std::string& path)
{
    try
    {
        if (!std::filesystem::exists(path))
            Platform::WriteFile(path, RandomId() + "\n");
        return ReadSecret(path);
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Error(std::string("The identity can't be used: ") + failure.what());
        throw;
    }
}

std::string LocalDevice::Model() const { return SystemName().machine; }

std::string LocalDevice::OperatingSystem() const
{
    const auto name = SystemName();
    return std::string(name.sysname) + " " + name.release;
}

} // namespace ZUB
