// Matches on a game server: their scopes, and the node that receives the battle's settings from the server.
#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "metagame/MatchmakingResult.h"

namespace ZUB
{

class GameClientWaitingForBattleSettings;

// Connects to the game server, and stays connected until the match ends.
class RunOnlineMatchNode final : public NavigationHubNode, public IScopedNavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;

    NavigationCommandFactory nextOpponentCommandFactory; // unset in friendly matches, which need this opponent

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

// Waits for the battle's settings from the game server. The player may cancel.
class CreateOnlineBattleNodeBase : public FallibleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

    virtual Platform::Task<> CreateBattle(Platform::Scope& container, Platform::CancellationToken cancellation) = 0;

    // Stores the server's settings for the battle hub, and returns the opponent's id.
    static Platform::Task<std::string> WaitForBattleSettings(
        Platform::Scope& container, std::string playerId, std::unique_ptr<GameClientWaitingForBattleSettings> server,
        Platform::CancellationToken cancellation);

private:
    Platform::Task<NavigationCommand> Create(Platform::Scope& container, Platform::CancellationToken cancellation);
};

class CreateOnlineBattleNode final : public CreateOnlineBattleNodeBase
{
public:
    using CreateOnlineBattleNodeBase::CreateOnlineBattleNodeBase;

protected:
    Platform::Task<> CreateBattle(Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
