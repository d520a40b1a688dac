#include "framework/navigation/NavigationParameters.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

std::string StoreItemProductData::ToJson() const
{
    using Json = nlohmann::ordered_json;
    return Json{{"storeId", StoreId}, {"itemId", ItemId}, {"currency", Currency}, {"price", Price}}.dump(
        -1, ' ', false, Json::error_handler_t::replace);
}

} // namespace ZUB
