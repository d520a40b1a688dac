// The dependency injection scope of a match, and the leaf nodes that create its battle.
#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"

namespace ZUB
{

class RunOfflineMatchNode final : public NavigationHubNode, public IScopedNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
};

class RunTutorialMatchNode final : public NavigationHubNode, public IScopedNavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

class CreateOfflineBattleNode final : public SimpleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    CreateOfflineBattleNode(const NodePlace& place, bool isTestBattle)
        : SimpleNavigationLeafNodeBase(place), _isTestBattle(isTestBattle)
    {}
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    bool _isTestBattle;
};

class CreateTutorialBattleNode final : public SimpleNavigationLeafNodeBase
{
public:
    CreateTutorialBattleNode(const NodePlace& place, std::string tutorialId)
        : SimpleNavigationLeafNodeBase(place), _tutorialId(std::move(tutorialId))
    {}

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    std::string _tutorialId;
};

// Lets players into a battle only with a move set and a full deck. Otherwise, a toast says what is missing.
class DeckAndStyleCheckNode final : public NavigationNodeBase
{
public:
    using NavigationNodeBase::NavigationNodeBase;

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
