// The dependency injection scope of one battle, which lasts from the loading screen to the score.
#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationNodeHooks.h"

namespace ZUB
{

class BattleHubNode : public NavigationHubNode, public IScopedNavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    // The battle's scene is shown as long as the hub runs.
    void OnStart(NodeExecutionEnvironment& environment) override;
};

class RunOfflineBattleNode final : public BattleHubNode
{
public:
    using BattleHubNode::BattleHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

// Runs a battle against another player, through a game server.
class RunOnlineBattleNode final : public BattleHubNode
{
public:
    using BattleHubNode::BattleHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

class RunTutorialBattleNode final : public BattleHubNode
{
public:
    using BattleHubNode::BattleHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

// Runs a scripted battle, which pauses until the player makes the expected input.
class RunScriptedBattleNode final : public BattleHubNode
{
public:
    using BattleHubNode::BattleHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

// Runs a battle in which the opponent does what the player does.
class RunMirrorAIOfflineBattleNode final : public BattleHubNode
{
public:
    using BattleHubNode::BattleHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

} // namespace ZUB
