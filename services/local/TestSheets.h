#pragma once

#include "platform/async/CompletionSource.h"
#include "services/local/DeviceSheets.h"

#include <optional>

namespace ZUB
{

// For tests: answers payment dialogs and ads in the player's place, at once or when the test says so.
struct TestSheets final : IDeviceSheets
{
    Platform::Task<bool> AskToPay(std::string, std::string, Platform::CancellationToken) override
    {
        return payment ? payment->GetTask() : Platform::Task<bool>::FromResult(pays);
    }
    Platform::Task<bool> ShowAd(Platform::CancellationToken) override
    {
        return ad ? ad->GetTask() : Platform::Task<bool>::FromResult(watches);
    }

    bool pays = true;
    bool watches = true;
    std::optional<Platform::CompletionSource<bool>> payment;
    std::optional<Platform::CompletionSource<bool>> ad;
};

} // namespace ZUB
