#pragma once

#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNode.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "platform/reactive/SharedList.h"

#include <cstddef>

namespace ZUB
{

class RequestCameraPermissionNode final : public FallibleNavigationLeafNodeBase
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// The dialog in which the player takes the photo.
class CreateAvatarFromPhotoDialogNode final : public NavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationNode::NavigationNode;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// Makes the edited avatar look like the person in the photo.
class CreateAvatarFromPhotoNode final : public FallibleNavigationLeafNodeBase,
                                        public ILocalScopedNavigationNode,
                                        public IOnStartNavigationNode
{
public:
    using FallibleNavigationLeafNodeBase::CreateCommand;
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;
    // The photo is a PNG. If it is null, the node fails.
    NavigationCommand CreateCommand(Platform::SharedList<std::byte> photo);

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
