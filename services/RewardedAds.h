#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"

namespace ZUB
{

// Video ads that reward the player for watching them.
class IRewardedAds
{
public:
    virtual ~IRewardedAds() = default;
    virtual bool IsAvailable() const = 0; // false while another ad is shown
    // Completes when the ad is closed, with true if it was watched to its end.
    virtual Platform::Task<bool> Show(Platform::CancellationToken token) = 0;
};

} // namespace ZUB
