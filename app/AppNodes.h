#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationNodeHooks.h"

namespace ZUB
{

// Opens the scope of one sign-in. After a failure, navigation enters this node again, which creates new models.
class AppNode final : public NavigationNodeBase, public IScopedNavigationNode
{
public:
    using NavigationNodeBase::NavigationNodeBase;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;

protected:
    Platform::Task<> HandleMessage(NodeExecutionEnvironment&, Platform::CancellationToken) override;
};

// Opens the scope of the services that run after the start-up.
class AppExecutionNode final : public NavigationHubNode, public IScopedNavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

} // namespace ZUB
