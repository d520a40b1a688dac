#pragma once

#include "metagame/PlayFabErrorException.h"
#include "platform/frame/FrameLoop.h"

#include <functional>
#include <limits>

namespace ZUB
{

// One attempt to change something on the backend.
template <typename T>
using Command = std::function<Platform::Task<T>(Platform::CancellationToken)>;

// Retries the command with exponential back-off while the backend can't be reached: after 1, 2, 4, 8, 16 and then every
// 30 seconds of game time. onAttempt is called before each attempt, counted from 0. Any other error is thrown at once.
template <typename T>
Platform::Task<T> ExecuteWithRetries(
    Platform::FrameLoop& frames, Command<T> command, std::function<void(int attempt)> onAttempt,
    Platform::CancellationToken token, int maxAttempts = std::numeric_limits<int>::max())
{
    constexpr double k_maxDelay = 30;

    double delay = 1;
    for (int attempt = 0;; ++attempt)
    {
        token.ThrowIfCancellationRequested();
        onAttempt(attempt);
        try
        {
            co_return co_await command(token);
        }
        catch (const PlayFabErrorException& error)
        {
            if (!error.IsRetryable())
                throw;
            if (attempt + 1 == maxAttempts)
                std::throw_with_nested(std::runtime_error("Max retries reached."));
        }
        co_await frames.Delay(delay, token);
        delay = std::min(2 * delay, k_maxDelay);
    }
}

} // namespace ZUB
