#pragma once

#include "platform/async/Task.h"

#include <vector>

namespace Platform
{

// Ends with the index of the first task to end, however it ends; the others keep running. The token cancels only the
// waiting.
Task<std::size_t> WhenAny(std::vector<AnyTask> tasks, CancellationToken token = {});

// Ends when all have ended: with the first failure in the list or, without one, cancelled if any of them was.
Task<> WhenAll(std::vector<AnyTask> tasks);

// Waits for a task that takes no token itself. When the token is cancelled, only the waiting ends.
template <typename T>
Task<T> Cancellable(Task<T> task, CancellationToken token)
{
    co_await WhenAny({task}, std::move(token));
    co_return co_await std::move(task);
}

} // namespace Platform
