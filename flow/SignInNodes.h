// Signing in to the backend. Each node first gets a credential, then shows it to the backend, and remembers the way for
// the next start. Whatever goes wrong on the way leads to failCommandFactory.
#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "player/accounts/AuthConfig.h"
#include "player/accounts/BackendLogins.h"
#include "player/accounts/CredentialProviders.h"

namespace ZUB
{

// Shows the splash while its children sign in.
class LoginWithSplashNode final : public NavigationHubNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Goes the way of the last sign-in; without any, by nextCommandFactory.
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

// At the start. The splash names each step by its class.
template <typename TProvider, typename TBackendLogin, AuthType TYPE>
class LoginWithScreenNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

    NavigationCommandFactory storageFailedCommandFactory; // when the device's own storage is at fault

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Later, to another account. The changes of the old one are saved first.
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

// For devices of other makes, which no tree is built for yet.
using LoginWithIOSDeviceIdWithScreenNode =
    LoginWithScreenNode<IOSDeviceDataProvider, LoginToPlayFabWithIOSDeviceIdController, AuthType::Silent>;
using LoginWithCustomIdWithScreenNode =
    LoginWithScreenNode<CustomDeviceDataProvider, LoginToPlayFabWithCustomIdController, AuthType::Silent>;
using LoginWithGameCenterWithScreenNode =
    LoginWithScreenNode<LoginToGameCenterController, LoginToPlayFabWithGameCenterController, AuthType::Platform>;
using LoginWithGameCenterNode =
    SwitchAccountNode<LoginToGameCenterController, LoginToPlayFabWithGameCenterController, AuthType::Platform>;

} // namespace ZUB
