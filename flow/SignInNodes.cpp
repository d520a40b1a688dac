#include "flow/SignInNodes.h"

#include "flow/RunController.h"
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/Screens.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/frame/FrameLoop.h"
#include "services/BackendClient.h"
#include "services/Device.h"
#include "services/GameServices.h"
#include "services/SocialLogin.h"

#include <stdexcept>

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

namespace
{

// Throws if the old account's changes can't be saved, because then the next account's couldn't be saved, either.
Task<> WaitUntilAllIsSaved(Scope& container, CancellationToken cancellation)
{
    const auto api = container.Resolve<IZUBAppApi>();
    co_await api->WaitUntilSaved(cancellation);
    if (api->Status()->GetSilently() == ApiStatus::Error)
        throw std::runtime_error("The account's last changes can't be saved");
}

} // namespace

void LoginWithSplashNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<LoginScreen>();
}

Task<NavigationCommand>
ChooseLoginMethodFromAuthConfigNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    const auto type = container.Resolve<IAuthConfig>()->GetAuthType();
    if (type == AuthType::Facebook && facebookLoginCommandFactory)
        co_return facebookLoginCommandFactory();
    if (type == AuthType::Platform && platformLoginCommandFactory)
        co_return platformLoginCommandFactory();
    co_return nextCommandFactory();
}

template <typename TProvider, typename TBackendLogin, AuthType TYPE>
Task<NavigationCommand> LoginWithScreenNode<TProvider, TBackendLogin, TYPE>::Execute(
    NavigationCommand, Scope& container, CancellationToken cancellation)
{
    try
    {
        auto credential = co_await RunControllerWithScreen<TProvider>(container, cancellation);
        co_await RunControllerWithScreen<TBackendLogin>(container, std::move(credential), cancellation);
        container.Resolve<IAuthConfig>()->SetAuthType(TYPE);
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Warning("The player isn't signed in: " + std::string(failure.what()));
        co_return IsStorageFailure(failure) ? storageFailedCommandFactory() : failCommandFactory();
    }
    co_return nextCommandFactory();
}

template <typename TProvider, typename TBackendLogin, AuthType TYPE>
Task<NavigationCommand> SwitchAccountNode<TProvider, TBackendLogin, TYPE>::Execute(
    NavigationCommand, Scope& container, CancellationToken cancellation)
{
    try
    {
        auto credential = co_await RunController<TProvider>(container, cancellation);
        co_await WaitUntilAllIsSaved(container, cancellation);
        co_await RunController<TBackendLogin>(container, std::move(credential), cancellation);
        container.Resolve<IAuthConfig>()->SetAuthType(TYPE);
        if (const auto friends = container.TryResolve<IFriendsSystemModel>())
            friends->SetPlayFabDirty();
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Warning("The player isn't signed in: " + std::string(failure.what()));
        co_return failCommandFactory();
    }
    co_return nextCommandFactory();
}

template class LoginWithScreenNode<
    AndroidDeviceDataProvider, LoginToPlayFabWithAndroidDeviceIdController, AuthType::Silent>;
template class LoginWithScreenNode<
    LoginToGooglePlayController, LoginToPlayFabWithGooglePlayController, AuthType::Platform>;
template class LoginWithScreenNode<LoginToFacebookController, LoginToPlayFabWithFacebookController, AuthType::Facebook>;
template class LoginWithScreenNode<IOSDeviceDataProvider, LoginToPlayFabWithIOSDeviceIdController, AuthType::Silent>;
template class LoginWithScreenNode<CustomDeviceDataProvider, LoginToPlayFabWithCustomIdController, AuthType::Silent>;
template class LoginWithScreenNode<
    LoginToGameCenterController, LoginToPlayFabWithGameCenterController, AuthType::Platform>;
template class SwitchAccountNode<
    LoginToGooglePlayController, LoginToPlayFabWithGooglePlayController, AuthType::Platform>;
template class SwitchAccountNode<LoginToFacebookController, LoginToPlayFabWithFacebookController, AuthType::Facebook>;
template class SwitchAccountNode<
    LoginToGameCenterController, LoginToPlayFabWithGameCenterController, AuthType::Platform>;

} // namespace ZUB
