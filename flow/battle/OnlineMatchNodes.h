// Matches on a game server: their scopes, and the leaf that hears from the server who fights whom.
#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "metagame/MatchmakingResult.h"

namespace ZUB
{

class GameClientWaitingForBattleSettings;

// Connects to the game server, and stays connected to the match's end.
class RunOnlineMatchNode final : public NavigationHubNode, public IScopedNavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;

    NavigationCommand CreateCommand(MatchmakingResult result) { return NavigationCommand(*this, std::move(result)); }

    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// A series of matches against one friend.
class FriendlyMatchHubNode final : public NavigationHubNode, public IScopedNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;
};

// Services the match's connection until the server has told the handler who fights whom.
Platform::Task<> WaitForBattleSettings(
    Platform::Scope& container, GameClientWaitingForBattleSettings& handler, Platform::CancellationToken cancellation);

class CreateOnlineBattleNode final : public FallibleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    Platform::Task<NavigationCommand>
    Create(Platform::Scope& container, Platform::CancellationToken cancellation) const;
};

} // namespace ZUB
