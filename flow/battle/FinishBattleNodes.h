// What follows a battle: the result screen, and a report to the backend if the battle counts. Then the player goes home
// or fights again. `battleType` names the kind of battle in analytics.
#pragma once

#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"

#include <string>

namespace ZUB
{

class BattleResultNodeBase : public SimpleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    BattleResultNodeBase(const NodePlace& place, std::string battleType)
        : SimpleNavigationLeafNodeBase(place), _battleType(std::move(battleType))
    {}
    void OnStart(NodeExecutionEnvironment& environment) override;

    NavigationCommandFactory rematchCommandFactory = NavigationCommand::Back;

protected:
    // Waits for the player's choice from the start, so that a tap before the backend's answer isn't lost.
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
    virtual Platform::Task<> ShowResult(Platform::Scope& container) = 0;

    const std::string& BattleType() const { return _battleType; }

private:
    std::string _battleType;
};

// Reports the battle, and shows what was won.
class FinishBattleNode final : public BattleResultNodeBase
{
public:
    using BattleResultNodeBase::BattleResultNodeBase;

protected:
    Platform::Task<> ShowResult(Platform::Scope& container) override;
};

// For test battles, which earn neither trophies nor rewards.
class EmptyFinishBattleNode final : public BattleResultNodeBase
{
public:
    using BattleResultNodeBase::BattleResultNodeBase;

protected:
    Platform::Task<> ShowResult(Platform::Scope& container) override;
};

// For a battle that only counts for the series against a friend.
class FriendlyFinishBattleNode final : public BattleResultNodeBase
{
public:
    using BattleResultNodeBase::BattleResultNodeBase;

protected:
    Platform::Task<> ShowResult(Platform::Scope& container) override;
};

class BattleTutorialCompleteNode final : public SimpleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    BattleTutorialCompleteNode(const NodePlace& place, std::string battleType)
        : SimpleNavigationLeafNodeBase(place), _battleType(std::move(battleType))
    {}
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    std::string _battleType;
};

} // namespace ZUB
