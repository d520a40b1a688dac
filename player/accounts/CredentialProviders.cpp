#include "player/accounts/CredentialProviders.h"

#include "framework/messaging/MessageBusUtils.h"
#include "platform/base/Log.h"
#include "platform/frame/FrameLoop.h"
#include "services/Device.h"
#include "services/GameServices.h"
#include "services/SocialLogin.h"

#include <stdexcept>

namespace ZUB
{
namespace
{

namespace Log = Platform::Log;

std::exception_ptr Failure(const std::string& text) { return std::make_exception_ptr(std::runtime_error(text)); }

// Returns the player's id. Ignores intermediate status events.
Platform::Task<std::string> Authenticate(IGameServices& services, Platform::CancellationToken cancellation)
{
    return WaitForFirst<std::string>(
        [&services](const auto& first, auto& subscriptions) {
            subscriptions.Add(services.StatusChanged().Subscribe([first](const GameServicesEvent& event) {
                if (event.error)
                {
                    Log::Error("Failed login with error : " + *event.error);
                    first.TrySetException(Failure(*event.error));
                    return;
                }
                Log::Info("Received auth status change event");
                if (event.status == GameServicesStatus::Authenticated)
                {
                    Log::Info("Local player Id: " + event.localPlayerId);
                    first.TrySetResult(event.localPlayerId);
                }
                else if (event.status == GameServicesStatus::NotAvailable)
                    first.TrySetException(Failure("The game services aren't available"));
            }));
            services.Authenticate();
        },
        std::move(cancellation));
}

Platform::Task<GameServicesCredentials> LoadServerCredentials(IGameServices& services)
{
    try
    {
        auto credentials = co_await services.LoadServerCredentials();
        Log::Info("Received server credentials");
        co_return credentials;
    }
    catch (const std::exception& failure)
    {
        Log::Error(std::string("Failed to load server credentials with error : ") + failure.what());
        throw;
    }
}

Platform::Task<GooglePlayLoginResult>
LoginToGooglePlay(IGameServices& services, Platform::CancellationToken cancellation)
{
    co_await Authenticate(services, std::move(cancellation));
    const auto credentials = co_await LoadServerCredentials(services);
    co_return GooglePlayLoginResult{credentials.serverAuthCode};
}

Platform::Task<GameCenterLoginResult>
LoginToGameCenter(IGameServices& services, Platform::CancellationToken cancellation)
{
    std::string playerId = services.LocalPlayerId();
    if (!services.IsAuthenticated())
        playerId = co_await Authenticate(services, std::move(cancellation));
    co_return GameCenterLoginResult(playerId, co_await LoadServerCredentials(services));
}

Platform::Task<> Initialize(ISocialLogin& login, Platform::FrameLoop& frames, Platform::CancellationToken cancellation)
{
    if (login.IsInitialized())
        co_return;
    Log::Info("Initializing Facebook in 1 second...");
    co_await frames.Delay(1, std::move(cancellation));
    Log::Info("Initializing Facebook...");
    co_await login.Initialize();
    if (!login.IsInitialized())
        throw std::runtime_error("Failed to initialize Facebook");
}

// If the player cancels the login, this throws an ordinary error, not a cancellation.
Platform::Task<FacebookLoginResult>
LoginToFacebook(ISocialLogin& login, Platform::FrameLoop& frames, Platform::CancellationToken cancellation)
{
    co_await Initialize(login, frames, std::move(cancellation));
    if (!login.IsLoggedIn())
    {
        login.ActivateApp();
        const auto result = co_await login.LogIn({"public_profile"});
        if (!result)
            throw std::runtime_error("Failed to login to Facebook, no result received");
        if (!result->error.empty())
            throw std::runtime_error(result->error);
        if (result->isCancelled)
            throw std::runtime_error("Facebook login cancelled");
    }
    co_return FacebookLoginResult{login.AccessToken()};
}

} // namespace

template <typename TData>
Platform::Task<TData> DeviceDataProvider<TData>::Run(Platform::CancellationToken)
{
    if constexpr (std::is_same_v<TData, CustomDeviceData>)
        co_return TData{_device.UniqueId()};
    else
        co_return TData{_device.Model(), _device.OperatingSystem(), _device.UniqueId()};
}

template class DeviceDataProvider<AndroidDeviceData>;
template class DeviceDataProvider<IOSDeviceData>;
template class DeviceDataProvider<CustomDeviceData>;

Platform::Task<GooglePlayLoginResult> LoginToGooglePlayController::Run(Platform::CancellationToken cancellation)
{
    return LoginToGooglePlay(_services, std::move(cancellation));
}

Platform::Task<GameCenterLoginResult> LoginToGameCenterController::Run(Platform::CancellationToken cancellation)
{
    return LoginToGameCenter(_services, std::move(cancellation));
}

Platform::Task<FacebookLoginResult> LoginToFacebookController::Run(Platform::CancellationToken cancellation)
{
    return LoginToFacebook(_login, _frames, std::move(cancellation));
}

} // namespace ZUB
