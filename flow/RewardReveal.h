#pragma once

#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "framework/screens/Reward.h"

#include <string>
#include <vector>

namespace ZUB
{

// For all leaves that end with rewards: their screen stands as long as they run.
class RewardRevealNodeBase : public FallibleNavigationLeafNodeBase,
                             public ILocalScopedNavigationNode,
                             public IOnStartNavigationNode
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;
    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    // Shows that something is on its way; the id is that of a training's item, if it is one.
    static void AwaitRewards(Platform::Scope& container, std::string trainingId = {});
    // The first tap shows all that is left, the second ends it. Without rewards, the backend has refused: what holds
    // them stays closed for a moment, while a toast says why, and goes.
    static Platform::Task<>
    Reveal(Platform::Scope& container, std::vector<Reward> rewards, Platform::CancellationToken cancellation);
};

} // namespace ZUB
