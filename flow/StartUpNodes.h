// The start-up steps between signing in and the home screen.
#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"

#include <string_view>

namespace ZUB
{

// The preference that stores a PendingTutorial.
inline constexpr std::string_view k_pendingTutorialKey = "PendingTutorial";
enum class PendingTutorial
{
    None,
    Offer,       // at the next visit of the home screen
    OfferedOnce, // the next offer comes once the player has enough trophies
};

// Shows the splash while its children start the app.
class AppInitializationNode final : public NavigationHubNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Fills the models of the player and of the title. Gives an avatar to players who have none.
class LoadPlayerDataNode final : public FallibleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

    NavigationCommandFactory storageFailedCommandFactory; // when the device's own storage fails

    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Initializes analytics, purchases, ads and notifications.
class InitializeCloudServicesNode final : public SimpleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

class CheckFirstTimeTutorialNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

    NavigationCommandFactory tutorialCommandFactory; // for new players

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Lets new players skip the tutorial, which the home screen then offers them.
class SetTutorialCompleteNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
