// The second half of signing in: each shows a credential to the backend. A flow makes a new one for every attempt, and
// shows its class as a screen while it runs.
#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/container/Inject.h"
#include "player/accounts/Credentials.h"

namespace ZUB
{

class BackendClient;

// A device's first sign-in makes an account. The others need one that the identity is linked to.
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
