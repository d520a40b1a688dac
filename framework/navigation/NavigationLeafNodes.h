// Navigation nodes that run one operation, and then lead to the next node.
#pragma once

#include "framework/navigation/NavigationNodeBase.h"

namespace ZUB
{

class NavigationLeafNodeBase : public NavigationNodeBase
{
public:
    using NavigationNodeBase::NavigationNodeBase;

protected:
    Platform::Task<>
    HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) override;

    // Called once per visit, with the command that led here. Returns the next command; exceptions lead to the exception
    // node.
    virtual Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) = 0;
};

class SimpleNavigationLeafNodeBase : public NavigationLeafNodeBase
{
public:
    using NavigationLeafNodeBase::NavigationLeafNodeBase;

    NavigationCommandFactory nextCommandFactory = NavigationCommand::Back;
};

class FallibleNavigationLeafNodeBase : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

    NavigationCommandFactory failCommandFactory = NavigationCommand::Back;
};

// Only redirects, and has no exception node: navigation starts here, and restarts here after a failure.
class SimpleRedirectNode final : public SimpleNavigationLeafNodeBase
{
public:
    explicit SimpleRedirectNode(const NodePlace& place) : SimpleNavigationLeafNodeBase({place.children}) {}

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
