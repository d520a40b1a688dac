#pragma once

#include "platform/container/Inject.h"
#include "services/local/DeviceSheets.h"

namespace Platform
{
class Assets;
}

namespace ZUB
{

class IObservableAudioConfig;

// Draws the device's payment sheets and ads above the game.
class DeviceSheets final : public IDeviceSheets
{
public:
    using Dependencies = Platform::Inject<Platform::Assets, IObservableAudioConfig>;
    DeviceSheets(Platform::Assets& assets, IObservableAudioConfig& audio) : _assets(assets), _audio(audio) {}

    Platform::Task<bool>
    AskToPay(std::string productId, std::string localizedPrice, Platform::CancellationToken token) override;
    Platform::Task<bool> ShowAd(Platform::CancellationToken token) override;

private:
    Platform::Assets& _assets;
    IObservableAudioConfig& _audio;
};

} // namespace ZUB
