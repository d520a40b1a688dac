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

// Shows the splash screen while its child nodes initialize the app.
class AppInitializationNode final : public NavigationHubNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Loads the player's data and the game's configuration. Gives an avatar to players who have none.
class LoadPlayerDataNode final : public FallibleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

    NavigationCommandFactory storageFailedCommandFactory; // used when the device's storage fails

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

// Marks the tutorial as completed for new players, to whom the home screen then offers it.
class SetTutorialCompleteNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
