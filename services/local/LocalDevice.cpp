#include "services/local/LocalDevice.h"

#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "services/BackendError.h"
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

std::optional<std::string> TryReadSecret(const std::string& path)
{
    try
    {
        return ReadSecret(path);
    }
    catch (const std::exception&)
    {
        return std::nullopt;
    }
}

void Mend(const std::string& path, const std::string& secret)
{
    try
    {
        Platform::WriteFile(path, secret + "\n");
    }
    catch (const std::exception& failure) // not fatal, because one of the two copies is enough
    {
        Platform::Log::Warning(std::string("The identity is kept only once: ") + failure.what());
    }
}

} // namespace

std::string ReadOrMakeSecret(const std::string& path)
{
    const std::string copy = path + " copy";
    try
    {
        if (!std::filesystem::exists(path) && !std::filesystem::exists(copy))
            Platform::WriteFile(path, RandomId() + "\n");
        const auto own = TryReadSecret(path);
        const auto spare = TryReadSecret(copy);
        if (!own && !spare)
            return ReadSecret(path); // throws an error that says why it can't be read
        if (own != spare)
            Mend(own ? copy : path, own ? *own : *spare);
        return own ? *own : *spare;
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Error(std::string("The identity can't be used: ") + failure.what());
        throw BackendException({BackendErrorCode::StorageFailed, failure.what()});
    }
}

std::string LocalDevice::Model() const { return SystemName().machine; }

std::string LocalDevice::OperatingSystem() const
{
    const auto name = SystemName();
    return std::string(name.sysname) + " " + name.release;
}

} // namespace ZUB
