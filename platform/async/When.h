#pragma once

#include "platform/async/Task.h"

#include <vector>

namespace Platform
{

// Returns the index of the first task to end, even if that task fails or is cancelled. The others keep running. The
// token only cancels the waiting.
Task<std::size_t> WhenAny(std::vector<AnyTask> tasks, CancellationToken token = {});

// Waits for a task that takes no token itself. When the token is cancelled, only the waiting ends.
template <typename T>
Task<T> Cancellable(Task<T> task, CancellationToken token)
{
    co_await WhenAny({task}, std::move(token));
    co_return co_await std::move(task);
}

} // namespace Platform
