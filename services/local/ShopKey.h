#pragma once

#include <string>
#include <string_view>

namespace ZUB
{

// With it the shop signs its receipts, and the backend sees that they are the shop's.
class ShopKey
{
public:
    // The key that is kept in the file. Makes both unless they are there, and sound.
    explicit ShopKey(const std::string& path);

    std::string Sign(std::string_view receipt) const;
    bool Fits(std::string_view receipt, std::string_view signature) const;

private:
    std::string _secret;
};

} // namespace ZUB
