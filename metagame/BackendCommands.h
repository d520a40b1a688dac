// Requests to the backend, without retries. Errors are logged, and thrown as a PlayFabErrorException.
#pragma once

#include "metagame/ExecuteWithRetries.h"
#include "platform/base/JsonReader.h"
#include "platform/base/Log.h"
#include "services/BackendClient.h"

namespace ZUB
{

class IPlayerData;

[[noreturn]] void FailWith(const BackendError& error);

template <typename Request>
Platform::Task<typename Request::Answer>
CallBackend(BackendSession backend, Request request, Platform::CancellationToken token)
{
    try
    {
        co_return co_await backend.Call(std::move(request), token);
    }
    catch (const BackendException& exception)
    {
        FailWith(exception.Error());
    }
}

// For requests without a result.
template <typename Request>
Platform::Task<> RunRequest(BackendSession backend, Request request, Platform::CancellationToken token)
{
    co_await CallBackend(backend, std::move(request), token);
}
template <typename Request>
Command<void> Send(BackendSession backend, Request request)
{
    return [backend, request](Platform::CancellationToken token) { return RunRequest(backend, request, token); };
}

// A request that calls one of the backend's own functions.
ExecuteFunctionRequest FunctionRequest(const std::string& name, const nlohmann::ordered_json& arguments);
// With an idempotency key: the backend executes the request only once, however often it arrives.
ExecuteFunctionRequest KeyedFunctionRequest(const std::string& name, const nlohmann::ordered_json& arguments);

// Calls the function and passes its result to `apply`, unless there is no result, or another player has signed in
// meanwhile.
template <typename Result>
Platform::Task<Result> RunFunction(
    BackendSession backend, ExecuteFunctionRequest request, std::function<void(const Result&)> apply,
    Platform::CancellationToken token)
{
    const auto answer = co_await CallBackend(backend, request, token);
    if (answer.result.empty() || !backend.IsCurrent())
        co_return Result();
    Platform::Log::Info(answer.result);
    const auto result = Platform::ReadJson<std::optional<Result>>(answer.result, request.functionName);
    if (result)
        apply(*result);
    co_return result.value_or(Result());
}

// Throws when a balance is missing.
void LoadBalances(IPlayerData& playerData, const CurrencyBalances& balances);
Platform::Task<> RunLoadCurrencies(BackendSession backend, IPlayerData& playerData, Platform::CancellationToken token);

// Also succeeds for an existing friend. Returns false when there is no such player.
Platform::Task<bool> RunAddFriend(BackendSession backend, AddFriendRequest request, Platform::CancellationToken token);
Platform::Task<>
RunRemoveFriend(BackendSession backend, RemoveFriendRequest request, Platform::CancellationToken token);

} // namespace ZUB
