#include "metagame/BackendCommands.h"

#include "metagame/Guid.h"
#include "metagame/IPlayerData.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

using Json = nlohmann::ordered_json;
using Platform::CancellationToken;
using Platform::Task;

void FailWith(const BackendError& error)
{
    Platform::Log::Info("Something went wrong: " + error.Report());
    throw PlayFabErrorException(error);
}

ExecuteFunctionRequest FunctionRequest(const std::string& name, const Json& arguments)
{
    return {name, arguments.dump()};
}

ExecuteFunctionRequest KeyedFunctionRequest(const std::string& name, const Json& arguments)
{
    Json keyed{{"IdempotencyKey", NewGuid()}};
    keyed.update(arguments);
    return FunctionRequest(name, keyed);
}

void LoadBalances(IPlayerData& playerData, const CurrencyBalances& balances)
{
    const auto balanceOf = [&](const char* currency) {
        const auto found = balances.find(currency);
        if (found == balances.end())
            throw std::runtime_error(std::string("The backend doesn't say how much the player has of ") + currency);
        return found->second;
    };
    playerData.LoadVirtualCurrencies(balanceOf("HC"), balanceOf("SC"));
}

Task<> RunLoadCurrencies(BackendSession backend, IPlayerData& playerData, CancellationToken token)
{
    const auto inventory = co_await CallBackend(backend, GetUserInventoryRequest{}, token);
    if (backend.IsCurrent())
        LoadBalances(playerData, inventory.virtualCurrency);
}

Task<bool> RunAddFriend(BackendSession backend, AddFriendRequest request, CancellationToken token)
{
    try
    {
        co_return (co_await backend.Call(std::move(request), token)).created;
    }
    catch (const BackendException& exception)
    {
        if (exception.Error().Is(BackendErrorCode::AlreadyFriends))
            co_return true;
        if (exception.Error().Is(BackendErrorCode::PlayerNotFound))
            co_return false;
        FailWith(exception.Error());
    }
}

Task<> RunRemoveFriend(BackendSession backend, RemoveFriendRequest request, CancellationToken token)
{
    try
    {
        co_await backend.Call(std::move(request), token);
    }
    catch (const BackendException& exception)
    {
        if (!exception.Error().Is(BackendErrorCode::NotFriends))
            FailWith(exception.Error());
    }
}

} // namespace ZUB
