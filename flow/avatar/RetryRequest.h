#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/base/Log.h"
#include "platform/frame/FrameLoop.h"
#include "services/AvatarServiceClient.h"

#include <functional>
#include <string>

namespace ZUB
{

// Retries a request for a few seconds while the avatar service can't be reached. For idempotent requests only.
template <typename T>
Platform::Task<T> RetryRequest(
    std::shared_ptr<Platform::FrameLoop> frames, Platform::CancellationToken cancellation,
    std::function<Platform::Task<T>()> ask)
{
    constexpr double k_timeout = 8; // seconds
    constexpr double k_pause = 0.5;
    constexpr int k_serverFailure = 500;
    const double end = frames->RealTime() + k_timeout;
    while (true)
    {
        try
        {
            co_return co_await ask();
        }
        catch (const AvatarServiceError& failure)
        {
            const bool mayPass = failure.Status() == 0 || failure.Status() >= k_serverFailure;
            if (!mayPass || frames->RealTime() >= end)
                throw;
            Platform::Log::Info("The avatar service is asked again: " + std::string(failure.what()));
        }
        co_await frames->DelayRealTime(k_pause, cancellation);
    }
}

} // namespace ZUB
