// Purchases and claims in the store. Each product definition creates the message that buys the product.
#pragma once

#include <string>
#include <string_view>

// clang-format off
namespace ZUB
{

struct BuyCoinsMessage { static constexpr std::string_view categoryId = "Coins"; };
struct BuyDropsMessage { static constexpr std::string_view categoryId = "Drops"; };
struct OpenStoreSectionMessage { std::string categoryId; };

struct BuyItemMessage
{
    std::string storeId;
    std::string itemId;
    std::string currency;
    int price;
};

struct BuyInAppMessage { std::string productId; };

struct BuyDynamicInAppMessage
{
    std::string storeId;
    std::string itemId;
    std::string currency;
    int price;
    std::string productId;
};

struct ClaimDailyGiftMessage {};

} // namespace ZUB
