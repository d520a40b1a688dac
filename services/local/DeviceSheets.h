#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"

#include <string>

namespace ZUB
{

// The dialogs that a phone's system would show over the game. The local services only request them, and draw nothing.
// Cancelling the token closes the dialog.
class IDeviceSheets
{
public:
    virtual ~IDeviceSheets() = default;

    // True when the player pays, false when they cancel.
    virtual Platform::Task<bool>
    AskToPay(std::string productId, std::string localizedPrice, Platform::CancellationToken token) = 0;
    // True when the ad was watched to its end, false when it was closed before.
    virtual Platform::Task<bool> ShowAd(Platform::CancellationToken token) = 0;
};

// Shows nothing: every payment is cancelled, and no ad is watched.
class NoDeviceSheets final : public IDeviceSheets
{
public:
    Platform::Task<bool> AskToPay(std::string, std::string, Platform::CancellationToken) override
    {
        return Platform::Task<bool>::FromResult(false);
    }
    Platform::Task<bool> ShowAd(Platform::CancellationToken) override
    {
        return Platform::Task<bool>::FromResult(false);
    }
};

} // namespace ZUB
