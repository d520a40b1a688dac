#include "framework/screens/NavigationParameters.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

std::string StoreItemProductData::ToJson() const
{
    using Json = nlohmann::ordered_json;
    return Json{{"storeId", storeId}, {"itemId", itemId}, {"currency", currency}, {"price", price}}.dump(
        -1, ' ', false, Json::error_handler_t::replace);
}

} // namespace ZUB
