// The demo's navigation nodes. The demo only needs a game server, whose address the player enters.
#pragma once

#include "flow/battle/OnlineMatchNodes.h"
#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "metagame/MatchmakingResult.h"

#include <functional>

namespace ZUB
{

// Opens the scope of the demo's models, as AppNode does in the game.
class DemoNode final : public NavigationNodeBase, public IScopedNavigationNode
{
public:
    using NavigationNodeBase::NavigationNodeBase;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;

protected:
    Platform::Task<> HandleMessage(NodeExecutionEnvironment&, Platform::CancellationToken) override { return {}; }
};

// Opens the scope of the demo's services, as AppExecutionNode does in the game.
class DemoExecutionNode final : public NavigationHubNode, public IScopedNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

class DemoLoadPlayerDataNode final : public SimpleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Finds a match on the server whose address was entered.
class DemoMatchmakingNode final : public NavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using SuccessCommandFactory = std::function<NavigationCommand(MatchmakingResult)>;

    DemoMatchmakingNode(const NodePlace& place, SuccessCommandFactory successCommandFactory)
        : NavigationLeafNodeBase(place), successCommandFactory(std::move(successCommandFactory))
    {}

    SuccessCommandFactory successCommandFactory;

    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Sends the player's data along, because the server has no accounts.
class DemoCreateOnlineBattleNode final : public CreateOnlineBattleNodeBase
{
public:
    using CreateOnlineBattleNodeBase::CreateOnlineBattleNodeBase;

protected:
    Platform::Task<> CreateBattle(Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Without the avatar service, the avatar editor's button switches to the next ready-made avatar.
class HandleOpenAvatarEditorNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
