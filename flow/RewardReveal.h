#pragma once

#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "framework/screens/Reward.h"

#include <string>
#include <vector>

namespace ZUB
{

// Base of the navigation nodes that give rewards. The reward screen is open while they run.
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
    // Shows that rewards are being loaded. For a training's rewards, trainingId is the training's item id.
    static void AwaitRewards(Platform::Scope& container, std::string trainingId = {});
    // The first tap skips the animation, the second closes the screen. `rewards` is empty if the backend refused. Then
    // the reward stays unopened for a moment, while a toast says why.
    static Platform::Task<>
    Reveal(Platform::Scope& container, std::vector<Reward> rewards, Platform::CancellationToken cancellation);
};

} // namespace ZUB
