#pragma once

#include <string>
#include <string_view>

namespace ZUB
{

// The secret key with which the shop signs its receipts and the backend verifies them.
class ShopKey
{
public:
    // Reads the key from the file. Creates it if it is missing or damaged.
    explicit ShopKey(const std::string& path);

    std::string Sign(std::string_view receipt) const;
    bool IsValid(std::string_view receipt, std::string_view signature) const;

private:
    std::string _secret;
};

} // namespace ZUB
