#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"

#include <string>

namespace ZUB
{

// What a phone's system would show above the game. The services on this machine only ask for it: they draw nothing.
// A cancelled token takes the sheet away.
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

// Where there is nothing to show them on: nobody pays, and no ad is seen.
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
