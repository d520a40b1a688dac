#pragma once

#include "platform/async/Task.h"
#include "services/BackendClient.h"

namespace ZUB
{

// A refusal of the backend, or the loss of a request.
class PlayFabErrorException : public BackendException
{
public:
    using BackendException::BackendException;

    // Whether the same request may succeed a little later.
    bool IsRetryable() const;
};

// Logs the error and throws it.
[[noreturn]] void FailWith(const BackendError& error);

// Sends one request. Errors are logged, and thrown as a PlayFabErrorException.
template <typename Request>
Platform::Task<typename Request::Answer>
CallBackend(BackendClient& backend, Request request, Platform::CancellationToken token)
{
    try
    {
        co_return co_await backend.Call(std::move(request), std::move(token));
    }
    catch (const BackendException& exception)
    {
        FailWith(exception.Error());
    }
}

} // namespace ZUB
