#pragma once

#include "services/local/LocalServer.h"
#include "services/local/Texts.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

// For tests: a player who sends requests directly to a LocalServer. Time passes only when the test changes `now`.
class TestPlayer
{
public:
    using Json = nlohmann::json;

    explicit TestPlayer(LocalServer& server, const std::string& deviceId = "device") : _server(server)
    {
        _ticket = Ask(LoginWithCustomIDRequest{deviceId}).ticket;
    }

    // Throws a BackendException where the server refuses.
    template <typename Request>
    typename Request::Answer Ask(Request request)
    {
        auto reply = _server.Answer(_ticket, std::move(request), now);
        if (const auto* error = std::get_if<BackendError>(&reply))
            throw BackendException(*error);
        return std::get<typename Request::Answer>(std::move(reply));
    }

    Json Call(const std::string& function, Json arguments = Json::object())
    {
        if (!arguments.contains("IdempotencyKey"))
            arguments["IdempotencyKey"] = RandomId();
        const auto result = Ask(ExecuteFunctionRequest{function, arguments.dump()}).result;
        return result.empty() ? Json() : Json::parse(result);
    }

    // Calls `ask` and returns the backend's error code; 0 on success.
    int ErrorCode(const std::function<void()>& ask)
    {
        try
        {
            ask();
            return 0;
        }
        catch (const BackendException& exception)
        {
            return exception.Error().code;
        }
    }
    bool IsRefused(const std::string& function, const Json& arguments = Json::object())
    {
        return ErrorCode([&] { Call(function, arguments); }) == static_cast<int>(BackendErrorCode::Refused);
    }

    std::int32_t Balance(const std::string& currency)
    {
        return Ask(GetUserInventoryRequest()).virtualCurrency[currency];
    }

    std::vector<ItemInstance> Items(const std::string& itemClass)
    {
        auto items = Ask(GetUserInventoryRequest()).items;
        std::erase_if(items, [&](const ItemInstance& item) { return item.itemClass != itemClass; });
        return items;
    }

    std::int32_t Amount(const std::string& itemClass)
    {
        std::int32_t amount = 0;
        for (const auto& item : Items(itemClass))
            amount += *item.remainingUses;
        return amount;
    }

    std::string ReadOnly(const std::string& key)
    {
        const auto data = *Ask(GetPlayerInfoRequest{{.readOnlyData = true}})->readOnlyData;
        const auto found = data.find(key);
        return found == data.end() ? "" : found->second;
    }

    std::chrono::sys_seconds now = std::chrono::sys_days(std::chrono::January / 1 / 2026) + std::chrono::hours(10);

private:
    LocalServer& _server;
    std::string _ticket;
};

} // namespace ZUB
