#include "metagame/FriendMessage.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

using Json = nlohmann::json;

bool Says(const FriendMessage& message, std::string_view id)
{
    const auto* text = std::get_if<std::string>(&message);
    return text && *text == id;
}

std::string ToText(const FriendMessage& message)
{
    Json json;
    if (const auto* address = std::get_if<FriendlyServerAddress>(&message))
        json = {{"ip", address->ip}, {"port", address->port}};
    else
        json = std::get<std::string>(message);
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::optional<FriendMessage> ReadFriendMessage(const std::string& text)
{
    const auto json = Json::parse(text, nullptr, false);
    if (json.is_string())
        return json.get<std::string>();
    if (!json.is_object() || !json.contains("ip") || !json["ip"].is_string() || !json.contains("port") ||
        !json["port"].is_number_unsigned() || json["port"] > 65535)
        return std::nullopt;
    return FriendlyServerAddress{json["ip"].get<std::string>(), json["port"].get<int>()};
}

} // namespace ZUB
