#pragma once

#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "framework/screens/Reward.h"

#include <string>
#include <vector>

namespace ZUB
{

// For all leaves that end with rewards. Their screen comes with these, or when they are long in coming: a refusal that
// comes at once shows nothing of it.
class RewardRevealNodeBase : public FallibleNavigationLeafNodeBase, public ILocalScopedNavigationNode
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;
    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;

    // Shows that something is on its way; the id is that of a training's item, if it is one.
    static void AwaitRewards(Platform::Scope& container, std::string trainingId = {});
    // The first tap shows all that is left, the second ends it.
    static Platform::Task<>
    Reveal(Platform::Scope& container, std::vector<Reward> rewards, Platform::CancellationToken cancellation);
};

} // namespace ZUB
