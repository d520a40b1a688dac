#pragma once

#include "platform/async/Task.h"

#include <vector>

namespace Platform
{

// Ends with the index of the task that ends first, however it ends; the others go on. Waiting stops with the token.
Task<std::size_t> WhenAny(std::vector<AnyTask> tasks, CancellationToken token = {});

// Ends when all have ended. Fails as the first in the list that failed; if none did, a cancelled one cancels it.
Task<> WhenAll(std::vector<AnyTask> tasks);

// Waits for a task that takes no token itself. When the token is cancelled, only the waiting ends.
template <typename T>
Task<T> Cancellable(Task<T> task, CancellationToken token)
{
    co_await WhenAny({task}, std::move(token));
    co_return co_await std::move(task);
}

} // namespace Platform
