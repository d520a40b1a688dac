// What a player buys or claims in the store. A product definition makes the message that buys it.
#pragma once

#include <string>
#include <string_view>

// clang-format off
namespace ZUB
{

struct BuyCoinsMessage { static constexpr std::string_view CategoryId = "Coins"; };
struct BuyDropsMessage { static constexpr std::string_view CategoryId = "Drops"; };
struct OpenStoreSectionMessage { std::string CategoryId; };

struct BuyItemMessage
{
    std::string StoreId;
    std::string ItemId;
    std::string Currency;
    int Price;
};

struct BuyInAppMessage { std::string ProductId; };

struct BuyDynamicInAppMessage
{
    std::string StoreId;
    std::string ItemId;
    std::string Currency;
    int Price;
    std::string ProductId;
};

struct ClaimDailyGiftMessage {};

} // namespace ZUB
