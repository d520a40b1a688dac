#include "framework/navigation/ExceptionNodeBase.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

std::string ExceptionWrapper::ToJson() const
{
    using Json = nlohmann::json;
    std::string message;
    try
    {
        std::rethrow_exception(exception);
    }
    catch (const std::exception& exception)
    {
        message = exception.what();
    }
    catch (...)
    {}
    return Json(message).dump(-1, ' ', true, Json::error_handler_t::replace);
}

} // namespace ZUB
