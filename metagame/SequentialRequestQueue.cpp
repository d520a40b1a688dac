#include "metagame/SequentialRequestQueue.h"

#include "platform/async/Failure.h"

namespace ZUB
{

void SequentialRequestQueue::Add(Job job)
{
    _waiting.push_back(std::move(job));
    if (!_isRunning)
        RunAll().Forget();
}

void SequentialRequestQueue::Fail(std::exception_ptr failure, bool isLogged)
{
    _failure = std::move(failure);
    if (isLogged)
        Platform::LogFailure("Unrecoverable error in SequentialRequestQueue", _failure);
}

Platform::Task<> SequentialRequestQueue::RunAll()
{
    _isRunning = true;
    while (!_waiting.empty())
    {
        const Job job = std::move(_waiting.front());
        _waiting.pop_front();
        co_await job();
    }
    _isRunning = false;
    if (!_token.IsCancellationRequested())
        _onDrained(_failure);
}

} // namespace ZUB
