#pragma once

#include "services/local/DeviceSheets.h"
#include "services/RewardedAds.h"

namespace ZUB
{

// Simulates ads: they are always available, and the app draws them.
class LocalAds final : public IRewardedAds
{
public:
    explicit LocalAds(IDeviceSheets& sheets) : _sheets(sheets) {}

    bool IsAvailable() const override { return !_isShowing; }
    Platform::Task<bool> Show(Platform::CancellationToken token) override;

private:
    IDeviceSheets& _sheets;
    bool _isShowing = false;
};

} // namespace ZUB
