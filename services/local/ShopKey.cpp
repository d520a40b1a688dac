#include "services/local/ShopKey.h"

#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "services/local/Texts.h"

#include <filesystem>
#include <openssl/crypto.h>

namespace ZUB
{
namespace
{

// Creates a key file. If another client does so at the same time, the first file is kept.
void MakeKey(const std::string& path)
{
    const std::string own = path + "." + RandomId();
    Platform::WriteFile(own, RandomId() + RandomId()); // readable by this user alone
    std::error_code alreadyThere;
    std::filesystem::create_hard_link(own, path, alreadyThere);
    std::filesystem::remove(own);
}

} // namespace

ShopKey::ShopKey(const std::string& path)
{
    constexpr std::size_t k_size = 64;
    if (!std::filesystem::exists(path))
        MakeKey(path);
    _secret = Platform::ReadFile(path);
    if (_secret.size() == k_size)
        return;
    // A damaged key can be replaced, because receipts are signed again each time an order is delivered.
    Platform::Log::Warning(path + " isn't the shop's key, and is made anew");
    std::filesystem::remove(path);
    MakeKey(path);
    _secret = Platform::ReadFile(path);
    if (_secret.size() != k_size)
        throw std::runtime_error(path + ": isn't the shop's key");
}

std::string ShopKey::Sign(std::string_view receipt) const { return HmacSha256(_secret, receipt); }

bool ShopKey::IsValid(std::string_view receipt, std::string_view signature) const
{
    const auto fitting = Sign(receipt);
    return fitting.size() == signature.size() && CRYPTO_memcmp(fitting.data(), signature.data(), signature.size()) == 0;
}

} // namespace ZUB
