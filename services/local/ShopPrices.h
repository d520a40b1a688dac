#pragma once

#include <map>
#include <string>

namespace ZUB
{

// The prices of products that cost real money. The shop on this machine takes play money for them. Read from
// content/backend.
struct ShopPrices
{
    std::string currency;                        // ISO 4217 code
    std::map<std::string, std::string> products; // decimal prices, by product id
};

// Throws a Platform::JsonError that names the file and the field.
ShopPrices LoadShopPrices(const std::string& contentFolder);

} // namespace ZUB
