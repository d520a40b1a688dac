// Loading a battle, and playing it to its end.
#pragma once

#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"

#include <string>

namespace ZUB
{

// Loads the battle, and ends when the battle's clock has reached its first tick.
class LoadBattleNode final : public SimpleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    Platform::Task<NavigationCommand> Load(Platform::Scope& container, Platform::CancellationToken cancellation) const;
};

// Updates the match runner once per frame. Quitting leads to failCommandFactory. battleType names the kind of battle in
// analytics.
class RunBattleSimulationNode final : public FallibleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    RunBattleSimulationNode(const NodePlace& place, std::string battleType)
        : FallibleNavigationLeafNodeBase(place), _battleType(std::move(battleType))
    {}
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    Platform::Task<NavigationCommand> Fight(Platform::Scope& container, Platform::CancellationToken cancellation) const;

    std::string _battleType;
};

// Like RunBattleSimulationNode, with the tutorial's lessons. Ends after the last lesson.
class RunTutorialBattleSimulationNode final : public FallibleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    RunTutorialBattleSimulationNode(const NodePlace& place, std::string tutorialBattleType)
        : FallibleNavigationLeafNodeBase(place), _tutorialBattleType(std::move(tutorialBattleType))
    {}
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    std::string _tutorialBattleType;
};

} // namespace ZUB
