#pragma once

#include "metagame/ExecuteWithRetries.h"
#include "platform/async/CompletionSource.h"
#include "platform/base/Log.h"

#include <deque>

namespace ZUB
{

// Runs commands one after the other. The first failure is final, unless it is a ChangeRefused: all pending and later
// commands fail with it. Cancelling the token cancels all of them.
class SequentialRequestQueue
{
public:
    // onDrained is called when the queue is empty again, with the failure if there was one.
    SequentialRequestQueue(Platform::CancellationToken token, std::function<void(std::exception_ptr failure)> onDrained)
        : _token(std::move(token)), _onDrained(std::move(onDrained))
    {}

    // Completes at once, whatever the command's result.
    Platform::Task<> EnqueueOptimistic(Command<void> command)
    {
        if (auto ended = FindFinalResult<void>())
            return *ended;
        Add([this, command = std::move(command)] { return Run(command, {}, false); });
        return Platform::CompletedTask();
    }

    // Completes with the command's result.
    template <typename T>
    Platform::Task<T> EnqueueBlocking(Command<T> command)
    {
        if (auto ended = FindFinalResult<T>())
            return *ended;
        const Platform::CompletionSource<T> caller;
        Add([this, command = std::move(command), caller] { return Run(command, caller, true); });
        return caller.GetTask();
    }

    // True until the last command has ended.
    bool IsRunning() const { return _isRunning; }
    bool HasWaiting() const { return !_waiting.empty(); }

private:
    using Job = std::function<Platform::Task<>()>;

    // What every command returns once the queue has failed or was cancelled; nullopt before.
    template <typename T>
    std::optional<Platform::Task<T>> FindFinalResult() const
    {
        if (_token.IsCancellationRequested())
            return Platform::Task<T>::FromCancelled();
        if (_failure)
            return Platform::Task<T>::FromException(_failure);
        return std::nullopt;
    }

    template <typename T>
    Platform::Task<> Run(Command<T> command, Platform::CompletionSource<T> caller, bool logsFailure)
    {
        try
        {
            const auto ended = FindFinalResult<T>();
            if constexpr (std::is_void_v<T>)
            {
                co_await (ended ? *ended : command(_token));
                caller.TrySetResult();
            }
            else
            {
                caller.TrySetResult(co_await (ended ? *ended : command(_token)));
            }
        }
        catch (const Platform::OperationCancelled&)
        {
            caller.TrySetCancelled();
        }
        catch (const ChangeRefused& refusal)
        {
            Platform::Log::Warning(std::string("A change was dropped: ") + refusal.what());
            caller.TrySetException(std::current_exception());
        }
        catch (...)
        {
            if (!_failure)
                Fail(std::current_exception(), logsFailure);
            caller.TrySetException(_failure);
        }
    }

    void Add(Job job);
    void Fail(std::exception_ptr failure, bool isLogged);
    Platform::Task<> RunAll();

    Platform::CancellationToken _token;
    std::function<void(std::exception_ptr)> _onDrained;
    std::deque<Job> _waiting;
    bool _isRunning = false;
    std::exception_ptr _failure;
};

} // namespace ZUB
