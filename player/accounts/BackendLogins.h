// The second step of signing in: each controller sends a credential to the backend. Every attempt creates a new
// controller. While it runs, the screen stack lists its class, so that the splash screen can name the current step.
#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/container/Inject.h"
#include "player/accounts/Credentials.h"

namespace ZUB
{

class BackendClient;

// A device's first sign-in creates an account. Other identities have to be linked to an account first.
template <typename TCredential>
class LoginToPlayFabController
{
public:
    using Dependencies = Platform::Inject<BackendClient>;
    explicit LoginToPlayFabController(BackendClient& backend) : _backend(backend) {}
    Platform::Task<> Run(TCredential credential, Platform::CancellationToken cancellation);

private:
    BackendClient& _backend;
};

using LoginToPlayFabWithAndroidDeviceIdController = LoginToPlayFabController<AndroidDeviceData>;
using LoginToPlayFabWithIOSDeviceIdController = LoginToPlayFabController<IOSDeviceData>;
using LoginToPlayFabWithCustomIdController = LoginToPlayFabController<CustomDeviceData>;
using LoginToPlayFabWithFacebookController = LoginToPlayFabController<FacebookLoginResult>;
using LoginToPlayFabWithGooglePlayController = LoginToPlayFabController<GooglePlayLoginResult>;
using LoginToPlayFabWithGameCenterController = LoginToPlayFabController<GameCenterLoginResult>;

} // namespace ZUB
