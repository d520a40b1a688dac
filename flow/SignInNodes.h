// Signing in to the backend. Each node gets a credential, sends it to the backend, and remembers the login method for
// the next start. All failures lead to failCommandFactory.
#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "player/accounts/AuthConfig.h"
#include "player/accounts/BackendLogins.h"
#include "player/accounts/CredentialProviders.h"

namespace ZUB
{

// Shows the splash screen while its child nodes sign in.
class LoginWithSplashNode final : public NavigationHubNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Repeats the last sign-in if it used Facebook or the platform's account. Otherwise, follows nextCommandFactory.
class ChooseLoginMethodFromAuthConfigNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

    NavigationCommandFactory facebookLoginCommandFactory;
    NavigationCommandFactory platformLoginCommandFactory;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Signs in when the app starts. Its controllers are on the screen stack, so that the splash screen can name each step.
template <typename TProvider, typename TBackendLogin, AuthType TYPE>
class LoginWithScreenNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

    NavigationCommandFactory storageFailedCommandFactory; // used when the device's storage fails

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Switches to another account while the app is running. The old account's changes are saved first.
template <typename TProvider, typename TBackendLogin, AuthType TYPE>
class SwitchAccountNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

using LoginWithAndroidDeviceIdWithScreenNode =
    LoginWithScreenNode<AndroidDeviceDataProvider, LoginToPlayFabWithAndroidDeviceIdController, AuthType::Silent>;
using LoginWithGooglePlayWithScreenNode =
    LoginWithScreenNode<LoginToGooglePlayController, LoginToPlayFabWithGooglePlayController, AuthType::Platform>;
using LoginWithFacebookWithScreenNode =
    LoginWithScreenNode<LoginToFacebookController, LoginToPlayFabWithFacebookController, AuthType::Facebook>;

using LoginWithGooglePlayNode =
    SwitchAccountNode<LoginToGooglePlayController, LoginToPlayFabWithGooglePlayController, AuthType::Platform>;
using LoginWithFacebookNode =
    SwitchAccountNode<LoginToFacebookController, LoginToPlayFabWithFacebookController, AuthType::Facebook>;

// Sign-in methods of other platforms, which have no navigation tree yet.
using LoginWithIOSDeviceIdWithScreenNode =
    LoginWithScreenNode<IOSDeviceDataProvider, LoginToPlayFabWithIOSDeviceIdController, AuthType::Silent>;
using LoginWithCustomIdWithScreenNode =
    LoginWithScreenNode<CustomDeviceDataProvider, LoginToPlayFabWithCustomIdController, AuthType::Silent>;
using LoginWithGameCenterWithScreenNode =
    LoginWithScreenNode<LoginToGameCenterController, LoginToPlayFabWithGameCenterController, AuthType::Platform>;
using LoginWithGameCenterNode =
    SwitchAccountNode<LoginToGameCenterController, LoginToPlayFabWithGameCenterController, AuthType::Platform>;

} // namespace ZUB
