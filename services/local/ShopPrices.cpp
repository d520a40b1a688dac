#include "services/local/ShopPrices.h"

#include "platform/base/JsonReader.h"
#include "services/Purchasing.h"

namespace ZUB
{

void Read(Platform::JsonReader& json, ShopPrices& prices)
{
    json.Required("currency", prices.currency);
    json.Required("products", prices.products);
    for (const auto& [id, price] : prices.products)
    {
        try
        {
            ToHundredths(price);
        }
        catch (const std::invalid_argument& error)
        {
            json.Fail(id + ": " + error.what());
        }
    }
}

ShopPrices LoadShopPrices(const std::string& contentFolder)
{
    return Platform::ReadJsonFile<ShopPrices>(contentFolder + "/prices.json");
}

} // namespace ZUB
