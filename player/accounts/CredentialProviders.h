// The first step of signing in: each controller gets a credential from the device or a third party. Every attempt
// creates a new controller. While it runs, the screen stack lists its class, so that the splash can name the step.
#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/container/Inject.h"
#include "player/accounts/Credentials.h"

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class IDevice;
class IGameServices;
class ISocialLogin;

template <typename TData>
class DeviceDataProvider
{
public:
    using Dependencies = Platform::Inject<IDevice>;
    explicit DeviceDataProvider(IDevice& device) : _device(device) {}
    Platform::Task<TData> Run(Platform::CancellationToken cancellation);

private:
    IDevice& _device;
};

using AndroidDeviceDataProvider = DeviceDataProvider<AndroidDeviceData>;
using IOSDeviceDataProvider = DeviceDataProvider<IOSDeviceData>;
using CustomDeviceDataProvider = DeviceDataProvider<CustomDeviceData>;

class LoginToGooglePlayController
{
public:
    using Dependencies = Platform::Inject<IGameServices>;
    explicit LoginToGooglePlayController(IGameServices& services) : _services(services) {}
    Platform::Task<GooglePlayLoginResult> Run(Platform::CancellationToken cancellation);

private:
    IGameServices& _services;
};

class LoginToGameCenterController
{
public:
    using Dependencies = Platform::Inject<IGameServices>;
    explicit LoginToGameCenterController(IGameServices& services) : _services(services) {}
    Platform::Task<GameCenterLoginResult> Run(Platform::CancellationToken cancellation);

private:
    IGameServices& _services;
};

class LoginToFacebookController
{
public:
    using Dependencies = Platform::Inject<ISocialLogin, Platform::FrameLoop>;
    LoginToFacebookController(ISocialLogin& login, Platform::FrameLoop& frames) : _login(login), _frames(frames) {}
    Platform::Task<FacebookLoginResult> Run(Platform::CancellationToken cancellation);

private:
    ISocialLogin& _login;
    Platform::FrameLoop& _frames;
};

} // namespace ZUB
