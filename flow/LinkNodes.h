// Linking another identity, such as Game Center, to the player's account, and resolving the conflict if the identity
// already belongs to another account.
#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "player/accounts/AuthConfig.h"
#include "player/accounts/BackendLinks.h"
#include "player/accounts/CredentialProviders.h"
#include "player/accounts/LinkConflictModel.h"

namespace ZUB
{

// Links the identity. From then on, the player signs in with it.
template <typename TProvider, typename TLink, AuthType TYPE>
class LinkNode final : public FallibleNavigationLeafNodeBase
{
public:
    // forceLink takes the identity away from another account that has it.
    LinkNode(const NodePlace& place, bool forceLink) : FallibleNavigationLeafNodeBase(place), _forceLink(forceLink) {}

    // The next command if the identity belongs to another account. If unset, the conflict counts as a failure.
    NavigationCommandFactory conflictCommandFactory;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    bool _forceLink;
};

// Loads the other account's data for LinkConflictDialogNode.
template <typename TProvider, typename TCollect>
class CollectLinkConflictDataNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

using LinkFacebookNode = LinkNode<LoginToFacebookController, LinkFacebookToPlayFabController, AuthType::Facebook>;
using LinkGooglePlayNode = LinkNode<LoginToGooglePlayController, LinkGooglePlayToPlayFabController, AuthType::Platform>;
using LinkGameCenterNode = LinkNode<LoginToGameCenterController, LinkGameCenterToPlayFabController, AuthType::Platform>;
using CollectLinkFacebookConflictDataNode =
    CollectLinkConflictDataNode<LoginToFacebookController, CollectFacebookLinkedAccountDataController>;
using CollectLinkGooglePlayConflictDataNode =
    CollectLinkConflictDataNode<LoginToGooglePlayController, CollectGooglePlayLinkedAccountDataController>;
using CollectLinkGameCenterConflictDataNode =
    CollectLinkConflictDataNode<LoginToGameCenterController, CollectGameCenterLinkedAccountDataController>;

// Provides the other account's data to its child nodes.
class LinkConflictNode final : public NavigationHubNode, public IScopedNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

// Lets the player choose between the two accounts.
class LinkConflictDialogNode final : public NavigationLeafNodeBase,
                                     public ILocalScopedNavigationNode,
                                     public IOnStartNavigationNode
{
public:
    LinkConflictDialogNode(const NodePlace& place, LinkConflictDialogViewData dialog)
        : NavigationLeafNodeBase(place), _dialog(std::move(dialog))
    {}

    NavigationCommandFactory forceLinkCommandFactory = NavigationCommand::Back; // stay with the current account
    NavigationCommandFactory loginToOtherAccountCommandFactory = NavigationCommand::Back; // switch to the other account
    NavigationCommandFactory cancelCommandFactory = NavigationCommand::Back;

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    LinkConflictDialogViewData _dialog;
};

} // namespace ZUB
