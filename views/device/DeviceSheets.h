#pragma once

#include "platform/container/Inject.h"
#include "services/local/DeviceSheets.h"

namespace Platform
{
class Assets;
}

namespace ZUB
{

// Draws the device's payment sheets and ads above the game.
class DeviceSheets final : public IDeviceSheets
{
public:
    using Dependencies = Platform::Inject<Platform::Assets>;
    explicit DeviceSheets(Platform::Assets& assets) : _assets(assets) {}

    Platform::Task<bool>
    AskToPay(std::string productId, std::string localizedPrice, Platform::CancellationToken token) override;
    Platform::Task<bool> ShowAd(Platform::CancellationToken token) override;

private:
    Platform::Assets& _assets;
};

} // namespace ZUB
