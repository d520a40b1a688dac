#pragma once

#include "framework/navigation/NavigationNode.h"
#include "framework/navigation/NavigationNodeHooks.h"

namespace ZUB
{

// The home screen. In the navigation tree, the nodes of all other menus are below this one.
class HomeNode final : public NavigationNode,
                       public IScopedNavigationNode,
                       public IOnStartNavigationNode,
                       public IOnWillReturnFromChildNavigationNode
{
public:
    using NavigationNode::NavigationNode;

    NavigationCommandFactory runPendingTutorialCommandFactory;

    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
    void OnWillReturnFromChild(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
