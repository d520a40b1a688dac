#pragma once

#include <map>
#include <string>

namespace ZUB
{

// What products cost in real money, which here is play money. Read from content/backend.
struct ShopPrices
{
    std::string currency;                        // ISO
    std::map<std::string, std::string> products; // decimal, by product
};

// Throws a Platform::JsonError that names the file and the field.
ShopPrices LoadShopPrices(const std::string& contentFolder);

} // namespace ZUB
