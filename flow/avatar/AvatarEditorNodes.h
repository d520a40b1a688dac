#pragma once

#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNode.h"
#include "framework/navigation/NavigationNodeHooks.h"

namespace ZUB
{

// Shows the editor and holds its model.
class AvatarEditorHubNode final : public NavigationHubNode, public IScopedNavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationHubNode::NavigationHubNode;
    void Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Finds an avatar that the player may change: their own, or else a copy of the avatar they wear.
class LoadAvatarCreatorNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Each change goes to the avatar service at once, as a draft. Saving makes the draft the player's avatar.
// Players who leave without saving are asked first.
class AvatarEditorNode final : public NavigationNode,
                               public ILocalScopedNavigationNode,
                               public IOnWillExitNavigationNode
{
public:
    explicit AvatarEditorNode(const NodePlace& place);
    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    Platform::Task<bool>
    OnWillExit(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
